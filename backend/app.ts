import { once } from 'es-toolkit';
import { Hono } from 'hono';
import { bodyLimit } from 'hono/body-limit';
import { join } from 'node:path';

import { guard } from './access';
import { passToBundler } from './bundler';
import { defaultExports } from './defaultExports';
import { meetFaults, serveFaults } from './faults';
import { legacyEndpoint } from './legacy';
import { microGateway, noMicroApi } from './micro';
import { serveRelay } from './relay';
import { noRestService, restGateway } from './rest';
import { soapService } from './soap';
import { serveWebApp } from './webApp';

/** A long video from a phone. */
const LARGEST_BODY = 1024 ** 3;

/** Each service names its handlers at the four doors; what it serves beside them is in the routes that this gives. */
const loadServices = once(() => {
  const routes = new Hono();
  for (const service of defaultExports<(routes: Hono) => void>(join(__dirname, 'services'))) service(routes);
  return routes;
});

/** The whole back end: what stands in `services/` behind its four doors, then the app's own pages, built or from the bundler. */
export function createApp({ bundler, dist }: { bundler?: string; dist?: string } = {}): Hono {
  const app = new Hono();
  guard(app);
  app.use(bodyLimit({ maxSize: LARGEST_BODY }), meetFaults);
  serveRelay(app);
  serveFaults(app);

  app.route('/', loadServices());
  app.route('/bsgw', microGateway);
  app.all('/bsgw/*', noMicroApi);
  app.route('/', restGateway);
  app.all('/:context{rest-service|[a-z]+-openservice}/*', noRestService);
  app.post('/web/mobile/rest/mobileWorkService.view', legacyEndpoint);
  app.post('/webservice/dataCenterService', soapService);

  if (bundler) passToBundler(app, bundler);
  else if (dist) serveWebApp(app, dist);
  return app;
}
