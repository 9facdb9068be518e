import { getRoutes } from 'expo-router/build/getRoutes';
import { readdirSync } from 'node:fs';
import { Children, type ReactElement, type ReactNode } from 'react';

import { routeTable } from './routeTable';

const files = readdirSync('routes', { recursive: true, encoding: 'utf8' }).filter(file => file.endsWith('.tsx'));
const isLayout = (file: string) => file.endsWith('_layout.tsx');

const modules = (names: string[], load: (key: string) => unknown) => Object.assign(load, { keys: () => names.map(name => `./${name}`) });
const empty = { default: () => null };
// The gates bring the store along and name no screens.
const isGate = (key: string) => /^\.\/(\(app\)\/|\(agreement\)\/)?_layout/.test(key);
const table = routeTable(
  modules(files.filter(isLayout), key => (isGate(key) ? empty : require(`../routes/${key}`))),
  modules(
    files.filter(file => !isLayout(file)),
    () => empty,
  ),
);

test('the table names every route file, in the order of its letters', () => {
  const keys = table.keys();
  const tabs = './(app)/(legacy)/(architecture)/(tabs)/';
  expect([...keys].sort()).toEqual(files.map(file => `./${file}`).sort());
  expect(keys.filter(key => key.startsWith(tabs) && !key.startsWith(`${tabs}(`))).toEqual(
    ['Architecture.EnergyConservation', 'Architecture.Mine', 'Architecture', '_layout'].map(name => `${tabs}${name}.tsx`),
  );
  expect(keys[0]).toBe('./(agreement)/CommonWebpage.tsx');
  expect(keys.slice(-2)).toEqual(['./+not-found.tsx', './_layout.tsx']);
});

type Node = NonNullable<ReturnType<typeof getRoutes>>;
const layoutsUnder = (node: Node): Node[] => (node.type === 'layout' ? [node, ...node.children.flatMap(layoutsUnder)] : []);

const namesIn = (children: ReactNode): string[] =>
  Children.toArray(children).flatMap(child => {
    const { name, children: inner } = (child as ReactElement<{ name?: string; children?: ReactNode }>).props;
    return name ?? namesIn(inner);
  });

test('a layout names only screens that it has', () => {
  // Reading the tree also fails on a first screen that does not exist.
  const root = getRoutes(table as never, { skipGenerated: true });
  const unknown = layoutsUnder(root!).flatMap(({ contextKey, children }) => {
    const { default: Layout } = table(contextKey) as { default: (props: object) => ReactElement<{ children?: ReactNode }> };
    if (!/^(Stack|BottomTabs|TopTabs)Layout$/.test(Layout.name)) return [];
    const own = children.map(({ route }) => route);
    return namesIn(Layout({}).props.children)
      .filter(name => !own.includes(name))
      .map(name => `${contextKey}: ${name}`);
  });
  expect(unknown).toEqual([]);
});
