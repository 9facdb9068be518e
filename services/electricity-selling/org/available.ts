import { createSelector } from '@reduxjs/toolkit';
import { uniq } from 'es-toolkit';

import type { Region } from '../state/endpoints';
import { allChildren, collect, getOrgAncestor, getOrgSub, type OrgTree, type SellingNode } from '../state/orgTree';
import { districtsIn, isChildOf, parentOf, regionOfCode, type RegionTables } from '../state/regions';

/** Where a company is, and who serves it. */
export interface Condition {
  city?: Region;
  district?: Region;
  /** A sales team. */
  org?: SellingNode;
  salesman?: SellingNode;
  company?: SellingNode;
}

export interface Tables {
  org: OrgTree;
  region: RegionTables;
}

const treeOf = ({ org }: Tables) => org;

const regionsNamedBy = (regions: RegionTables, nodes: readonly SellingNode[]) =>
  uniq(nodes.flatMap(node => node.region ?? [])).flatMap(code => regionOfCode(regions, code) ?? []);

const allCompanies = createSelector(treeOf, ({ table }) => Object.values(table).filter(({ type }) => type === 'company'));

const treeRegions = createSelector(
  treeOf,
  ({ region }: Tables) => region,
  ({ table }, regions) => regionsNamedBy(regions, Object.values(table)),
);

/** A node's own districts, else those of the nodes under it. */
const getOrgDistricts = ({ org, region }: Tables, { key }: SellingNode) =>
  regionsNamedBy(
    region,
    collect(org, [key], allChildren, node => !!node.region?.length),
  );

const companiesUnder = (tables: Tables, node?: SellingNode) => (node ? getOrgSub(tables.org, node, 'company') : allCompanies(tables));

function keepIn(districts: readonly Region[] | undefined, companies: SellingNode[]) {
  if (!districts) return companies;
  const codes = new Set(districts.map(({ code }) => String(code)));
  return companies.filter(({ region }) => region?.some(code => codes.has(code)));
}

function districtsOfPlace({ region }: Tables, { city, district }: Condition) {
  const place = district ?? city;
  return place && districtsIn(region, place);
}

function districtsOfNode(tables: Tables, { company, salesman, org }: Condition) {
  const node = company ?? salesman ?? org;
  return node ? getOrgDistricts(tables, node) : treeRegions(tables);
}

/** What each level offers. No list heeds the choice of its own level, so that there is always a way to another entry. */
export const available = {
  companies(tables: Tables, { city, district, org, salesman }: Condition) {
    const districts = district ? [district] : city && treeRegions(tables).filter(region => isChildOf(region, city));
    return keepIn(districts, companiesUnder(tables, salesman ?? org));
  },

  salesmen(tables: Tables, condition: Condition) {
    const { company, org } = condition;
    const served = company ? [company] : keepIn(districtsOfPlace(tables, condition), companiesUnder(tables, org));
    return getOrgAncestor(tables.org, served, 'user', { onlyParents: true });
  },

  orgs(tables: Tables, condition: Condition) {
    const node = condition.company ?? condition.salesman;
    return getOrgAncestor(tables.org, node ? [node] : keepIn(districtsOfPlace(tables, condition), allCompanies(tables)), 'org');
  },

  districts: (tables: Tables, condition: Condition) =>
    districtsOfNode(tables, condition).filter(region => !condition.city || isChildOf(region, condition.city)),

  cities(tables: Tables, condition: Condition) {
    const districts = condition.district ? [condition.district] : districtsOfNode(tables, condition);
    return uniq(districts.flatMap(region => parentOf(tables.region, region) ?? []));
  },
};
