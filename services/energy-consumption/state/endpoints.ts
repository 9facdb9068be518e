import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { Label, listIn, listOf, Shown } from '~/core/api/replyParts';
import { restRow } from '~/core/api/restRows';
import { plain, status } from '~/core/api/takes';
import type { Bureau } from '~/core/energy/createUnitSlice';
import { facEnergyRow } from '~/core/energy/operationRows';

// The calls of the store's slices, apart from those of the screens: these load with the app.

const EnergyType = z.object({ id: Shown, name: Label, classname: Label, unit: Label });
export type EnergyType = z.infer<typeof EnergyType>;

const Factory = z.object({ id: Label, name: Label, wghlxs: listOf(EnergyType) });
export type Factory = z.infer<typeof Factory>;

export const getFactories = facEnergyRow<Bureau>('getfacs').giving(plain(listIn('facs', Factory)));

export interface ElementRecord {
  id: string;
  name: string;
  classname: string;
  jldw: string;
  children: ElementRecord[];
}

const ElementRecord: z.ZodType<ElementRecord> = z.object({
  id: Label,
  name: Label,
  classname: Label,
  jldw: Label,
  children: z.lazy(() => listOf(ElementRecord)).prefault([]),
});

export const getElements = facEnergyRow<Bureau>('getcptreedata').giving(plain(listIn('cptreedata', ElementRecord)));

const Team = z.object({ id: Label, name: Label });
export type Team = z.infer<typeof Team>;

const teamsRow = (method: string) => facEnergyRow<{ facid: string; time?: string }>(method).giving(plain(listIn('bzs', Team)));
export const getTeams = teamsRow('getscbzs');
export const getTeamsOfMonth = teamsRow('getscjhscbzs');

const TeamDay = z.object({ date: Label, dw: Label, dwcpnh: Shown, wycznh: Shown, scxl: Shown, sjdl: Shown, dedl: Shown });

export const getTeamDays = facEnergyRow<{ facid: string; time: string; bzid: string }>('querygczbbzkh').giving(
  plain(listIn('bzkhdatas', TeamDay)),
);

const ProductionRecord = z.object({
  uuid: Label,
  date: Shown,
  cpmc: Shown,
  jldw: Shown,
  scdymc: Shown,
  scbzmc: Shown,
  jhcl: Shown,
  // These two go back as they came, a null too.
  sjcl: Shown.nullable(),
  sjcz: Shown.nullable(),
});
export type ProductionRecord = z.infer<typeof ProductionRecord>;
export type ProductionChange = Pick<ProductionRecord, 'uuid' | 'sjcl' | 'sjcz'>;

export const getProductionRecords = facEnergyRow<{ facid: string; cpid: string; time: string }>('queryscrbxx').giving(
  plain(listIn('scrbxx', ProductionRecord)),
);
export const saveProductionRecords = facEnergyRow<{ scrbdata: readonly ProductionChange[] }>('savescrbxx').writing(status(1, z.unknown()));

export const ENERGY_DATA = '/QVZ/ENFactoryNew/queryEnergyData';

/** Which of its fields are the category and the value depends on the curve. */
const CurvePoint = z.record(z.string(), Shown);
export type CurvePoint = z.infer<typeof CurvePoint>;

const Curve = z.union([
  z.object({ status: z.literal('1'), result: listOf(CurvePoint) }).transform(reply => reply.result),
  z.unknown().transform(() => undefined),
]);

interface CurveQuery extends Partial<Record<'year' | 'beginDate' | 'endDate' | 'date', string>> {
  type: string;
  nodeId: string;
  eneType?: Shown;
}

/** A refusal is no failure here: it gives no curve. */
export const getCurve = endpoint({ ...restRow<CurveQuery>(ENERGY_DATA), take: plain(Curve) });
