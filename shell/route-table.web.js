import { late } from '~/core/state/late';

import { routeTable } from './routeTable';
import { Waiting } from './Waiting';

// Layouts load at once, or the router misses their first screens; screens load when opened.
const layouts = require.context('../routes', true, /_layout\.tsx$/);
const screens =
  process.env.NODE_ENV === 'production' // the development server loads nothing late
    ? lateScreens(require.context('../routes', true, /^(?!.*_layout\.tsx$).*\.tsx$/, 'lazy'))
    : require.context('../routes', true, /^(?!.*_layout\.tsx$).*\.tsx$/);

function lateScreens(context) {
  const load = key => ({ default: late(() => context(key), <Waiting />) });
  return Object.assign(load, { keys: () => context.keys() });
}

export const ctx = routeTable(layouts, screens);
