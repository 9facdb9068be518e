import type { Region } from './endpoints';

export enum RegionType {
  province,
  city,
  district,
}

type ById = Record<string, Region>;

export interface RegionTables {
  table: ById;
  /** From a region's code to its id. */
  codeMap: Record<string, Region['id']>;
  typeTable: Record<number, ById>;
  loaded?: boolean;
}

const emptyTables = (): RegionTables => ({
  table: {},
  codeMap: {},
  typeTable: { [RegionType.province]: {}, [RegionType.city]: {}, [RegionType.district]: {} },
});

export const initialState = emptyTables();

export function buildRegionTables(regions: readonly Region[]): RegionTables {
  const { table, codeMap, typeTable } = emptyTables();
  for (const region of regions) {
    table[region.id] = region;
    codeMap[region.code] = region.id;
    (typeTable[region.level] ??= {})[region.id] = region;
  }
  return { table, codeMap, typeTable, loaded: true };
}

export const regionOfCode = ({ table, codeMap }: RegionTables, code?: string | number | null): Region | undefined =>
  table[codeMap[code ?? ''] ?? ''];

export const parentOf = ({ table }: RegionTables, { parent_id }: Region): Region | undefined => table[parent_id ?? ''];

export const isChildOf = (region: Region, parent: Region) => String(region.parent_id) === String(parent.id);

/** The regions of a level: all, or those right under one. */
export const regionsOf = ({ typeTable }: RegionTables, level: RegionType, parent?: Region) =>
  Object.values(typeTable[level] ?? {}).filter(region => !parent || isChildOf(region, parent));

function liesIn(tables: RegionTables, region: Region, around: Region) {
  const met = new Set<Region>();
  for (let at: Region | undefined = region; at && !met.has(at); at = parentOf(tables, at)) {
    if (isChildOf(at, around)) return true;
    met.add(at);
  }
  return false;
}

/** The districts of a province or a city; of a district, itself. */
export const districtsIn = (tables: RegionTables, around: Region) =>
  around.level === RegionType.district ? [around] : regionsOf(tables, RegionType.district).filter(region => liesIn(tables, region, around));
