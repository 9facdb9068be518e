import { refuse, type Call } from '../../answer';
import { OrgType, orgs, type Org } from '../../world/organisations';
import { sliceAt } from '../../world/periods';
import { settledStationsUnder } from '../../world/settlement';
import { askedTime } from '../energy/asked';

export const askedMonth = (call: Call, name: string) => sliceAt('month', askedTime(call, name));

/** The station that the argument names, or else all that the user may see. */
export function askedStations({ user, args }: Call, name: string): Org[] {
  const stations = settledStationsUnder(user.orgNo);
  return args[name] ? [stations.find(({ orgNo }) => orgNo === args[name]) ?? refuse('站点不存在或无权查看')] : stations;
}

const isCustomer = ({ user }: Call) => orgs.get(user.orgNo)?.orgType === OrgType.consumer;

/** The two families of paths, and the stations that a call of each is about. */
export const families = {
  'station-profit': (call: Call) => (isCustomer(call) ? refuse('仅运营单位可以查看站点收益') : askedStations(call, 'orgNo')),
  'user-profit': (call: Call) => (isCustomer(call) ? settledStationsUnder(call.user.orgNo) : refuse('仅用电企业可以查看用户收益')),
};
