import { routeTable } from './routeTable';

// Layouts load at once, or the router misses their first screens; screens load when opened.
const layouts = require.context('../routes', true, /_layout\.tsx$/);
const screens =
  process.env.NODE_ENV === 'production' // the development server loads nothing late
    ? require.context('../routes', true, /^(?!.*_layout\.tsx$).*\.tsx$/, 'lazy')
    : require.context('../routes', true, /^(?!.*_layout\.tsx$).*\.tsx$/);

export const ctx = routeTable(layouts, screens);
