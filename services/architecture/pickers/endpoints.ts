import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { givenListIn, Label, listIn, Shown } from '~/core/api/replyParts';
import { restRow } from '~/core/api/restRows';
import { plain } from '~/core/api/takes';
import { spaceEnergyRow } from '~/core/energy/operationRows';

const entities = plain(givenListIn('entities', z.object({ id: Label, name: Label })));

export const getDepartments = spaceEnergyRow<{ subburo: string }>('getEnergyDeptBySubburo').giving(entities);
export const getBuildings = spaceEnergyRow<{ sbid: string }>('getEnergyBuildingsBySscq').giving(entities);
export const getFloors = spaceEnergyRow<{ sbid: string }>('getEnergyFloorsByBuilding').giving(entities);

export const homeDataRow = restRow<{ type: string; dwbm: string; subType?: Shown }>('/QVZ/ENBuild/queryHomeData');

const EnergyKind = z.object({ name: Label, type: Label, code: Shown, alias: Label, unit: Label });
export type EnergyKind = z.infer<typeof EnergyKind>;

export const getEnergyKinds = endpoint({ ...homeDataRow, take: plain(listIn('result', EnergyKind)) });
