/*
 * Lists a unit's wiring diagrams, limited to devices under the user's own unit, and serves the
 * page that draws one.
 */
import type { Hono } from 'hono';

import { legacy } from '../../legacy';
import { diagramOf, diagramsOf } from '../../world/diagrams';
import { deviceUnder } from '../../world/equipment';
import { diagramPage } from './diagramPage';

export default (app: Hono) => {
  legacy.on('wiring_list', '', '', ({ user, text }) =>
    diagramsOf(text('orgNo'))
      .filter(({ id }) => deviceUnder(user.orgNo, id))
      .map(diagram => ({ ...diagram, appType: 'BM001', type: 'mGraph' })),
  );

  app.get('/web/mGraph/index.html', c => {
    // A missing or malformed id becomes NaN; where no diagram is found, the page still comes, with
    // status 404.
    const diagram = diagramOf(Number(c.req.query('id')));
    return c.html(diagramPage(diagram), diagram ? 200 : 404);
  });
};
