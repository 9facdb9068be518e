import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { Id, Label, listIn, listOf, Shown } from '~/core/api/replyParts';
import { restRow } from '~/core/api/restRows';
import { plain } from '~/core/api/takes';

const PATH = '/newenergy/energyexfunction';

const Room = z.object({ id: Id, name: Label });
export type Room = z.infer<typeof Room>;

const Customer = z.object({ name: Label, children: listOf(Room) });
export type Customer = z.infer<typeof Customer>;

export const getCustomers = endpoint({
  ...restRow<{ invokemethod: 'listFactoryStationAndSwitchRoomTree' }>(PATH),
  take: plain(listIn('devices', Customer)),
});

export type MonthKind = '1' | '2';

export type ReportRequest = { pdfid: Room['id'] } & (
  | { invokemethod: 'eledayanalysis'; day: string }
  | { invokemethod: 'elemonthanalysis'; month: string; type: MonthKind }
);

const Row = z.object({ devid: Label, xh: Shown, devname: Label, ele1: Shown, ele2: Shown, ele3: Shown, ele4: Shown, eletotal: Shown });

export const getReport = endpoint({ ...restRow<ReportRequest>(PATH), take: plain(listIn('deviceeleinfos', Row)) });
