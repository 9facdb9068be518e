import { chunk, groupBy } from 'es-toolkit';

import { namesOf, routeEnding, routes } from './routes';
import { type Step, type Way, legacyWays, newWays, outerWays } from './ways';

/** The app in a browser or on the phone. Each move ends when the screen stands still. */
export interface Guide {
  open(names: string[], params?: object): Promise<void>;
  /** A screen of the same layout, with the parameters of the one in front. */
  openAbove(name: string): Promise<void>;
  take(step: Step): Promise<void>;
  /** The route that is in front. */
  where(): Promise<string>;
  texts(): Promise<string[]>;
  /** Closes all that was opened since the tour began. */
  leave(): Promise<void>;
}

const generations = [
  { folder: '(app)/(legacy)/', user: 'demo', ways: legacyWays },
  { folder: '(app)/(new)/', user: 'demonew', ways: newWays },
  { folder: '', user: undefined, ways: outerWays },
];

export interface Stop extends Omit<Way, 'from'> {
  route: string;
  /** The screen on which its steps begin. */
  from?: string;
}

const told = new Map<string, Stop>(
  generations.flatMap(({ folder, ways }) =>
    Object.entries(ways).map(([end, entry]) => {
      const route = routeEnding(folder, end);
      const way: Way = Array.isArray(entry) ? { from: entry[0], steps: entry.slice(1) } : entry;
      return [route, { ...way, route, from: way.from && routeEnding(folder, way.from) }];
    }),
  ),
);

/** A screen that the tables don't name opens as it is, for its generation's user. */
export function stopAt(route: string): Stop {
  const stop = told.get(route) ?? { route };
  const user = stop.from ? stopAt(stop.from).user : generations.find(({ folder }) => route.startsWith(folder))!.user;
  return { ...stop, user: stop.user ?? user };
}

/** `TOUR=Flaw` keeps the routes whose path has this in it. */
const stops = routes.filter(route => new RegExp(process.env.TOUR ?? '').test(route)).map(stopAt);

const NEWCOMER = 'a newcomer';
const visitorOf = ({ route, user }: Stop) => user ?? (route.startsWith('(agreement)') ? NEWCOMER : 'a guest');

/** All routes, in legs that can be walked side by side. */
export const legs = Object.entries(groupBy(stops, visitorOf)).flatMap(([visitor, all]) =>
  chunk(all, 25).map(some => ({
    name: `${visitor} the routes from ${some[0]!.route}`,
    stops: some,
    user: some[0]!.user,
    hasConsented: visitor !== NEWCOMER,
  })),
);

type Move = (guide: Guide) => Promise<void>;

/** The moves that lead from the home to a screen. */
export function movesTo({ route, from, params, steps = [] }: Stop): Move[] {
  const taken = steps.map<Move>(step => guide => guide.take(step));
  if (!from) return [guide => guide.open(namesOf(route), params), ...taken];
  return [...movesTo(stopAt(from)), ...(taken.length ? taken : [(guide: Guide) => guide.openAbove(namesOf(route).at(-1)!)])];
}

const BROKEN = /undefined|NaN|\bnull\b|\[object Object\]|Invalid Date/;
/** An empty state is none of these: today is empty at midnight, and a month on its first morning. */
const UNUSABLE = /失败|出错|未加载|无法(找到|加载)|(请求|参数)错误|缺少参数|页面已关闭|没有该页面|没有权限|无权/;

/** Goes to each screen, and gives what is wrong with them. `look` runs while each is open. */
export async function walk(guide: Guide, stops: Stop[], look?: (stop: Stop) => Promise<string[] | void> | string[]) {
  const faults: string[] = [];
  for (const stop of stops) {
    const found = await visit(guide, stop).catch((error: Error) => [error.message]);
    faults.push(...[...found, ...((await look?.(stop)) ?? [])].map(fault => `${stop.route}: ${fault}`));
    await guide.leave();
  }
  return faults;
}

async function visit(guide: Guide, stop: Stop) {
  for (const move of movesTo(stop)) await move(guide);
  const [where, texts] = [await guide.where(), await guide.texts()];
  if (!where.endsWith(stop.leadsTo ?? stop.route)) return [`led to ${where}`];
  if (!texts.length && !stop.wordless) return ['shows nothing'];
  return texts.filter(text => BROKEN.test(text) || (UNUSABLE.test(text) && !stop.says?.test(text))).map(text => `says "${text}"`);
}
