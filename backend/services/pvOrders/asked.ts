import { refuse, type Call } from '../../answer';
import { simple } from '../../micro';
import { stationUnder } from '../../world/solarStations';
import type { Flow } from '../../world/workflows';

/** The station that an order names, as its record keeps it. */
export function askedStation({ user }: Call, id: unknown) {
  const station = stationUnder(user.orgNo, Number(id)) ?? refuse('电站不存在');
  return { factoryId: String(station.id), factoryName: station.name };
}

/** The user's orders at some statuses, given with commas between them, of one station or of all. */
export const ordersAt = <Fields extends { factoryId?: string }>(flow: Flow<Fields>, { user }: Call, statuses: string, station: unknown) =>
  flow
    .list(user)
    .map(({ record }) => record)
    .filter(({ status, factoryId }) => statuses.split(',').includes(status) && (!station || factoryId === station));

/** Only an order that has not got past its handling can be deleted. */
export function deleteOrder<Fields extends object>(flow: Flow<Fields>, { user }: Call, uuid: string, statuses: readonly string[]) {
  const filed = flow.get(uuid, user);
  if (!statuses.includes(filed.record.status)) refuse('工单已处理，不能删除');
  flow.remove(filed);
  return simple('删除成功');
}
