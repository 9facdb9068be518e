/*
 * Builds one lookup table, as soon as it is loaded, from route names to the function names under
 * which visits are recorded. A module without a route adds no entry, and one with several routes
 * adds one for each.
 */
import { getGroupModuleOfServiceKey, ModuleList, Modules } from '~/services/registry/registry';
import type { AnyModule } from '~/services/registry/serviceModule';

import type { RouteRecord } from './createVisits';

export function recordOfModule({ type, key, name }: AnyModule): RouteRecord {
  if (type === 'group') return { name, group: name };
  return { name, module: name, group: Modules[key] && getGroupModuleOfServiceKey(key).name };
}

const mainTabs = { index: '首页', todo: '待办', alarm: '报警', news: '资讯', mine: '我的' };

/**
 * Of two entries for the same route the later one counts, so a main tab wins over a module.
 */
const records = new Map<string, RouteRecord>([
  ...ModuleList.flatMap(module => [module.route ?? []].flat().map(route => [route, recordOfModule(module)] as const)),
  ...Object.entries(mainTabs).map(([route, name]) => [route, { name, module: name, group: '系统' }] as const),
]);

/** Which function the screen of this name belongs to, if any. */
export const recordOfRoute = (route: string) => records.get(route);
