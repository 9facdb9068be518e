import type { Visit } from './createRecorder';

/** A navigator's state, as far as it is looked at. */
export interface ScreenState {
  routes: readonly ScreenRoute[];
  /** The focused route; the last one unless given. */
  index?: number;
  type?: string;
}

interface ScreenRoute {
  name: string;
  state?: ScreenState;
  params?: object;
}

/** The function that a screen belongs to. */
export interface RouteRecord {
  /** As it appears in paths. */
  name: string;
  module?: string;
  group?: string;
}

/** The navigator in a route tells its state only once it has been moved in; until then it shows what it was opened for. */
function stateIn({ name, state, params }: ScreenRoute, parent: string): ScreenState | undefined {
  if (state) return state;
  const { screen, params: inner }: { screen?: unknown; params?: object } = params ?? {};
  if (typeof screen === 'string') return { routes: [{ name: screen, params: inner }] };
  return name === '(tabs)' && !parent ? { routes: [{ name: 'index' }] } : undefined;
}

/** The screens that lie on each other, by route name without the groups; of tabs, only the one that shows. */
export function getRouteNameStack({ routes, index = routes.length - 1, type = 'stack' }: ScreenState, parent = ''): string[] {
  const isStack = type === 'stack' && index === routes.length - 1 && !parent.includes('tab');
  return (isStack ? routes : routes.slice(index, index + 1)).flatMap(route => {
    const name = route.name.replace(/\([^)]*\)\/?/g, '');
    const inner = stateIn(route, parent);
    return [...(name && name !== '/' ? [name] : []), ...(inner ? getRouteNameStack(inner, route.name) : [])];
  });
}

interface OpenScreen {
  route: string;
  name?: string;
  close?: () => void;
}

/** Follows the user from screen to screen, and keeps a record open for each function that they are in. */
export function createVisits(record: (visit: Visit) => () => void, recordOf: (route: string) => RouteRecord | undefined) {
  const screens: OpenScreen[] = [];

  return (state: ScreenState, hinted?: RouteRecord) => {
    const routes = getRouteNameStack(state);
    const left = screens.findIndex(({ route }, at) => route !== routes[at]);
    for (const { close } of screens.splice(left < 0 ? screens.length : left)) close?.();

    // Several screens of one function in a row count as one.
    let last = screens.at(-1)?.name;
    for (const route of routes.slice(screens.length)) {
      const found = recordOf(route) ?? (screens.length === routes.length - 1 ? hinted : undefined);
      const entered = found?.name === last ? undefined : found;
      last = found?.name ?? last;
      const path = [...screens.map(({ name }) => name), entered?.name].filter(name => name !== undefined);
      const close = entered && record({ path, group: entered.group, module: entered.module });
      screens.push({ route, name: entered?.name, close });
    }
  };
}
