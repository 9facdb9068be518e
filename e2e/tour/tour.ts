import { chunk, groupBy } from 'es-toolkit';
import { setTimeout as wait } from 'node:timers/promises';

import { namesOf, routeEnding, routes } from './routes';
import { type Step, type Way, legacyWays, newWays, outerWays } from './ways';

/** The app in a browser or on the phone. Each move ends when the screen stands still. */
export interface Guide {
  open(names: string[], params?: object): Promise<void>;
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
    visitor,
    stops: some,
    user: some[0]!.user,
    hasConsented: visitor !== NEWCOMER,
  })),
);

type Move = (guide: Guide) => Promise<void>;

/** The moves that lead from the home to a screen. */
export function movesTo({ route, from, params, steps = [] }: Stop): Move[] {
  const taken = steps.map<Move>(step => guide => guide.take(step));
  return [...(from ? movesTo(stopAt(from)) : [(guide: Guide) => guide.open(namesOf(route), params)]), ...taken];
}

const BROKEN = /undefined|NaN|\bnull\b|\[object Object\]|Invalid Date/;
const UNUSABLE = /失败|出错|发生了意外|未加载|无法(找到|加载)|(请求|参数)错误|缺少参数|页面已关闭|没有该页面|没有权限|无权/;
const WAITING = /加载中|中(\.{2,}|…)$|^请授予/;
/** "暂无" alone stands for one value, and "没有更多了" below a list's rows. */
const EMPTY = /^(暂无(?!$)|没有(?!更多了|该页面)|无数据)|没有配电房|还没有合同/;
/** For how long a screen that stands still may say that it waits, or has nothing. */
const GRACE = 5000;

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
  const isLacking = (text: string) => WAITING.test(text) || (EMPTY.test(text) && !stop.mayBeEmpty);
  let texts = await guide.texts();
  for (const began = performance.now(); texts.some(isLacking) && performance.now() - began < GRACE; texts = await guide.texts())
    await wait(100);

  const where = await guide.where();
  if (!where.endsWith(stop.leadsTo ?? stop.route)) return [`led to ${where}`];
  if (!texts.length && !stop.wordless) return ['shows nothing'];
  const isWrong = (text: string) => BROKEN.test(text) || isLacking(text) || (UNUSABLE.test(text) && !stop.says?.test(text));
  return texts.filter(isWrong).map(text => `says "${text}"`);
}
