import { late } from '~/core/state/late';
import { Waiting } from '~/shell/Waiting';

// A browser loads all layouts at once, and these would bring their sheets and pictures along.
export const SettleIncomeLayoutWrapper = late(() => import('./income/SettleIncomeLayout'), <Waiting />);
export const SettlementLayoutWrapper = late(() => import('./settlement/SettlementLayout'), <Waiting />);
