let paths: Set<string> | undefined;

/** A screen's path as it is spelled, and without the groups, which addresses may leave out. */
function pathsOf(file: string) {
  if (file.endsWith('/_layout.tsx')) return [];
  const parts = file
    .replace(/\.tsx$/, '')
    .split('/')
    .filter(part => part !== '.' && part !== 'index');
  return [parts, parts.filter(part => !part.startsWith('('))].map(names => names.join('/'));
}

/**
 * Whether the app has a screen of this name or path, such as "Monitor" or "/alarm/history?kind=1".
 * It asks the table of route files and loads none of them. Paths with an id in them are not looked up.
 */
export function hasRoute(href: string) {
  // Not before somebody asks: the table brings the layouts, and these lead here.
  paths ??= new Set((require('expo-router/_ctx') as typeof import('expo-router/_ctx')).ctx.keys().flatMap(pathsOf));
  return paths.has(href.replace(/^\/|\/?(\?.*)?$/g, ''));
}
