/**
 * Checks how modules are shared out among scripts, on a small made-up graph. The plan is made
 * once, and the tests read it: one looks at what the first script and the late ones hold, the
 * other at what each `import()` target has to load.
 */
interface Plan {
  first: Map<string, string | null>;
  late: string[][];
  needs: Map<string, number[]>;
}
const planScripts: (graph: object) => Plan = require('./planScripts');

const imports: Record<string, string[]> = {
  entry: ['react'],
  list: ['react', 'rows', 'date'],
  search: ['rows', 'date', 'detail'],
  detail: ['form', 'date'],
  editor: ['form'],
  form: ['fields'],
  fields: ['form'],
  chart: ['engine'],
};
const lateImports: Record<string, string[]> = { entry: ['list', 'search', 'detail', 'editor'], detail: ['chart'], chart: ['react'] };

const { first, late, needs } = planScripts({
  entry: 'entry',
  importsOf: (module: string) => imports[module] ?? [],
  lateImportsOf: (module: string) => lateImports[module] ?? [],
  // At 100 bytes, `date` and `detail` fall below the 8,000 at which a shared script may stand
  // alone. So `detail` joins `form` and `fields`, and `date` joins `rows`.
  sizeOf: (module: string) => (['rows', 'form', 'engine'].includes(module) ? 50_000 : 100),
});
const loadedFor = (target: string) => needs.get(target)!.flatMap(place => late[place]!);

test('the first script holds nothing that only late screens share, and no module travels twice', () => {
  expect([...first.keys()]).toEqual(['entry', 'react']);
  expect(late.flat().sort()).toEqual(['chart', 'date', 'detail', 'editor', 'engine', 'fields', 'form', 'list', 'rows', 'search']);
});

test.each([
  ['list', ['list', 'rows', 'date'], ['search', 'editor', 'engine']],
  ['search', ['search', 'rows', 'date', 'detail', 'form', 'fields'], ['list', 'engine']],
  ['detail', ['detail', 'form', 'fields', 'date'], ['search', 'engine']],
  ['editor', ['editor', 'form', 'fields'], ['rows', 'engine']],
  ['chart', ['chart', 'engine'], ['rows', 'form']],
  ['react', [], ['rows', 'form', 'engine']],
])('%s waits for %j, and not for %j', (target, needed, spared) => {
  // More than the needed modules may come: `editor` also gets `detail`, which travels with `form`.
  expect(loadedFor(target)).toEqual(expect.arrayContaining(needed));
  expect(loadedFor(target).filter(module => spared.includes(module))).toEqual([]);
});
