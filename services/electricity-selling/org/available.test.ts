import type { ListedNode } from '../state/endpoints';
import { buildOrgTree, countSigned, defaultNode } from '../state/orgTree';
import { buildRegionTables, districtsIn, regionOfCode } from '../state/regions';
import { available, type Condition } from './available';
import { pickerRows, type PickerRow } from './pickerRows';

const node = (type: string, id: string, ...sub: ListedNode[]): ListedNode => ({ id, type, name: id, sub });
const company = (id: string, ...areaList: (string | null)[]) => ({ ...node('company', id), areaList });
const [mill, dairy, forge, unwon] = [
  company('mill', 'n1', '', null),
  company('dairy', 'n2', 'gone'),
  company('forge', 's1'),
  company('unwon', 's1'),
];

const org = buildOrgTree([
  node(
    'org',
    'all',
    node('org', 'north', node('user', 'ann', mill), node('user', 'bob', dairy), mill, dairy, node('company', 'nowhere')),
    node('org', 'south', unwon, forge, node('user', 'cy', forge)),
  ),
]);

const place = (id: number, code: string, level: number, parent_id?: number) => ({ id, code, name: code, level, parent_id });
const region = buildRegionTables([
  place(1, 'land', 0),
  place(2, 'N', 1, 1),
  place(3, 'S', 1, 1),
  place(4, 'n1', 2, 2),
  place(5, 'n2', 2, 2),
  place(6, 'n3', 2, 2),
  place(7, 's1', 2, 3),
]);

const names = (entries: readonly { name?: string }[]) => entries.map(({ name }) => name).join(' ');
const outline = (rows: PickerRow[]): string =>
  rows.map(row => `${row.name}${row.selectable ? '*' : ''}${row.isLeaf ? '' : `(${outline(row.children)})`}`).join(' ');

test('a company hangs virtually under its team, and is signed only under a salesman', () => {
  expect(org.table.mill_company).toMatchObject({ parent: 'ann_user', vParent: 'north_org', region: ['n1'] });
  expect(org.table.forge_company).toMatchObject({ parent: 'cy_user', vParent: 'south_org' });
  expect(countSigned(org)).toBe(3);
  expect([defaultNode(org)?.id, defaultNode(org, 'company')?.id]).toEqual(['all', 'mill']);

  const teamsOnly = buildOrgTree([node('org', 'south', unwon)]);
  expect([countSigned(teamsOnly), defaultNode(teamsOnly, 'company')]).toEqual([0, undefined]);
  expect(countSigned(buildOrgTree([mill]))).toBe(0);
});

const of = (key: string) => org.table[key];
const at = (code: string) => regionOfCode(region, code);

// prettier-ignore
test.each<[string, Condition, cities: string, districts: string, teams: string, salesmen: string, companies: string]>([
  ['nothing', {}, 'N S', 'n1 n2 s1', 'north south', 'ann bob cy', 'mill dairy nowhere unwon forge'],
  ['a city', { city: at('N') }, 'N S', 'n1 n2', 'north', 'ann bob', 'mill dairy'],
  ['a district', { district: at('s1') }, 'S', 'n1 n2 s1', 'south', 'cy', 'unwon forge'],
  ['a team', { org: of('north_org') }, 'N', 'n1 n2', 'north south', 'ann bob', 'mill dairy nowhere'],
  ['a salesman', { salesman: of('bob_user') }, 'N', 'n2', 'north', 'ann bob cy', 'dairy'],
  ['a company of another city', { city: at('N'), company: of('forge_company') }, 'S', '', 'south', 'cy', 'mill dairy'],
])('the lists of the filter, with %s chosen', (_, condition, ...expected) => {
  const { cities, districts, orgs, salesmen, companies } = available;
  expect([cities, districts, orgs, salesmen, companies].map(offers => names(offers({ org, region }, condition)))).toEqual(expected);
});

test.each([
  [{}, 'all*(north*(ann*(mill*) bob*(dairy*)) south*(cy*(forge*)))'],
  [{ selectableType: 'company' }, 'north(ann(mill*) bob(dairy*)) south(cy(forge*))'],
  [{ selectableType: 'company', node: of('south_org') }, 'cy(forge*)'],
  [{ node: { ...of('south_org')!, id: 'west' } }, ''],
])('the rows of the picker for %j', (scope, expected) => {
  expect(outline(pickerRows(org, scope))).toBe(expected);
});

test('a node under itself, or a ring of regions, ends every walk', () => {
  const ring = buildOrgTree([
    node('user', 'ann', node('user', 'ann', node('user', 'ann'), mill)),
    node('user', 'ann', node('user', 'ann')),
  ]);
  ring.table.ann_user!.children = ['ann_user', 'mill_company'];
  const tables = { org: ring, region };
  expect(countSigned(ring)).toBe(1);
  expect(outline(pickerRows(ring, {}))).toBe('ann*(mill*)');
  expect(names(available.companies(tables, { salesman: ring.table.ann_user }))).toBe('mill');
  expect(available.orgs(tables, {})).toEqual([]);

  const [land, ...others] = [place(1, 'land', 0), place(2, 'N', 1, 4), place(4, 'n1', 2, 2)];
  expect(districtsIn(buildRegionTables([land!, ...others]), land!)).toEqual([]);
});
