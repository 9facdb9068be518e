import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { Label, listIn, listOf, Shown } from '~/core/api/replyParts';
import { restRow } from '~/core/api/restRows';
import { result, status } from '~/core/api/takes';
import { DeviceRankRow, type RankingQuery } from '~/core/energy/equipment/deviceRank';
import { pageOf } from '~/core/energy/equipment/pageOf';
import { standingBook } from '~/core/energy/equipment/standingBook';
import { facEnergyRow } from '~/core/energy/operationRows';

import type { curveSpan } from '../state/elecMonitor';
import { ENERGY_DATA } from '../state/endpoints';

export const factoryBook = standingBook('/QVZ/ENFactoryNew/standingbook', 0);

export const getRanking = facEnergyRow<RankingQuery<'facid'>>('querysbnhpm').giving(status(0, listIn('sbnhpmdata', DeviceRankRow)));

const UseRatio = z.object({ id: Shown, buro: Shown, name: Label, ratio: Shown, avgLoad: Shown, avgRatio: Shown }).transform(row => ({
  uuid: row.id,
  orgName: row.buro,
  equipmentName: row.name,
  ratedPower: row.ratio,
  averageLoad: row.avgLoad,
  averageUseRatio: row.avgRatio,
}));
export type UseRatio = z.infer<typeof UseRatio>;

export const getUseRatios = endpoint({
  ...restRow<{ dwbm: string; dateType: string; time: string }>('/QVZ/ENFactoryNew/ratio'),
  take: result('1', listOf(UseRatio)),
});

/** An hour has the first two fields; a day or a month has its label and the three loads. */
const LoadPoint = z.object({ time: Label, value: Shown, dataTime: Label, yf: Label, maxLoad: Shown, minLoad: Shown, avgLoad: Shown });
export type LoadPoint = z.infer<typeof LoadPoint>;

export const getLoadCurve = endpoint({
  ...restRow<{ nodeId: Shown; type: string } & Omit<ReturnType<typeof curveSpan>, 'step'>>(ENERGY_DATA),
  name: 'equipmentLoadCurve',
  take: result('1', listOf(LoadPoint)),
});

const StartStopEvent = z.object({ eventId: Shown, dwmc: Label, objectName: Label, content: Label, happenTime: Label, state: Label });
export type StartStopEvent = z.infer<typeof StartStopEvent>;

export const HANDLED = '20';

export const getStartStopEvents = endpoint({
  ...restRow<{ dwbm?: string; start: number; limit: number }>('/QVZ/ENFactoryNew/queryEventData'),
  take: pageOf(StartStopEvent),
});

const EVENT_ORDER = '/QVZ/ENFactoryNew/eventOrder';

const EventOrder = z.object({ eventId: Shown, orderId: Shown, orderNum: Label, person: Label, handleDate: Label, note: Label });

export const getEventOrder = endpoint({
  ...restRow(EVENT_ORDER),
  send: (event: { eventId: Shown }) => ({ json: { type: 'query', ...event } }),
  take: status(
    '1',
    z.object({ eventOrder: EventOrder }).transform(reply => reply.eventOrder),
  ),
});

type Handling = Omit<z.infer<typeof EventOrder>, 'orderNum'> & { userNo?: string; userName?: string };

export const handleEventOrder = endpoint({
  ...restRow(EVENT_ORDER),
  send: (handling: Handling) => ({ json: { type: 'update', ...handling, state: HANDLED } }),
  writes: true,
  take: status('1', z.unknown()),
});
