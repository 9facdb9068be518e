/*
 * Lists an organisation's grid accounts with their metering points and bays. The organisation
 * asked for must be among those under the caller's own, otherwise the call is refused before any
 * account is read.
 */
import { refuse, type Call } from '../../answer';
import { list, micro } from '../../micro';
import { gridAccountsUnder } from '../../world/meteringPoints';
import { orgsUnder } from '../../world/organisations';
import { CHARGE_CENTER } from './asked';

/** The two lists differ in the field by which they say that a point is split into bays. */
const listAccounts =
  (splitField: string) =>
  ({ user, text }: Call) => {
    const { orgNo } = orgsUnder(user.orgNo).find(org => org.orgNo === text('orgNo')) ?? refuse('企业不存在或无权查看');
    // The split field is a flag and not a count: a point with three bays gets 2, one without bays
    // gets 1 and an empty `bayList`.
    return list(
      gridAccountsUnder(orgNo).map(({ id, customerId, points }) => ({
        id: Number(id),
        customerId,
        assetList: points.map(point => ({
          id: Number(point.id),
          meteringPoint: point.name,
          [splitField]: point.splitInto.length ? 2 : 1,
          bayList: point.splitInto.map(bay => ({ id: bay.id, bayName: bay.name })),
        })),
      })),
    );
  };

export default () => {
  micro.get(`${CHARGE_CENTER}/analysis/customer/list`, listAccounts('diffConsumptionTypeNum'));
  micro.get(`${CHARGE_CENTER}/analysis/v2/customer/list`, listAccounts('diffPfStandardTypeNum'));
};
