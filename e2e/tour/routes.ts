import { readdirSync } from 'node:fs';

const files = readdirSync('routes', { recursive: true, encoding: 'utf8' })
  .filter(file => file.endsWith('.tsx'))
  .map(file => file.replace(/\.tsx$/, ''));
const isLayout = (file: string) => file.endsWith('_layout');

/** Every screen, by its file's path below `routes/`. */
export const routes = files.filter(file => !isLayout(file)).sort();

/** A route's path as the navigators spell it: each layout's name, then its own. */
export function namesOf(route: string) {
  const names: string[] = [];
  let above = '';
  let name = '';
  for (const part of route.split('/')) {
    name += part;
    above += `${part}/`;
    if (files.includes(`${above}_layout`)) {
      names.push(name);
      name = '';
    } else name += '/';
  }
  return [...names, name.slice(0, -1)];
}

/** The one route below `folder` whose path ends like this. */
export function routeEnding(folder: string, end: string) {
  const found = routes.filter(route => route.startsWith(folder) && `/${route}`.endsWith(`/${end}`));
  const route = found.find(path => path === folder + end) ?? (found.length === 1 ? found[0] : undefined);
  if (!route) throw new Error(`${found.length} routes in "${folder}" end with ${end}`);
  return route;
}
