import { refuse, type Call } from '../../answer';
import { list, micro, page } from '../../micro';
import { POWER, WATER } from '../../world/energyKinds';
import { alarmBalancesOf, balanceOf, yuan } from '../../world/prepaid/ledger';
import { accountOf, parkNameOf, parksOf, tenantsIn, type Account } from '../../world/prepaid/tenants';

/** What a balance must be below: in arrears, or under one of the two alarm balances. */
const limitOf = (account: Account, amountStatus: unknown) => [0, ...alarmBalancesOf(account)][Number(amountStatus) - 1] ?? Infinity;

function balances({ user, text, number, args }: Call) {
  const park = parksOf(user).find(({ orgNo }) => orgNo === text('gardenId')) ?? refuse('园区不存在或无权查看');
  const rows = tenantsIn(park)
    .flatMap(tenant => accountOf(tenant, text('type') === 'WATER' ? WATER : POWER) ?? [])
    .filter(account => balanceOf(account) < limitOf(account, args.amountStatus))
    .map(account => ({ clientName: account.tenant.name, amount: yuan(balanceOf(account)).toFixed(2) }));
  return page(rows, number('page'), number('results'));
}

export default () => {
  const at = 'ppm-microservice-business/ppm/';
  micro.get(`${at}gardenblock/list/comboitem`, ({ user }) =>
    list(parksOf(user).map(park => ({ title: parkNameOf(park), value: park.orgNo }))),
  );
  micro.get(`${at}accountapp/chargeList`, balances);
};
