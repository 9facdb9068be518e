/*
 * Shows and saves the quantity that a company declares for the coming month. Both methods start
 * from `asked`, which settles the company, whether it has a salesman, and the two months
 * concerned, so they agree on what "next" means.
 */
import { refuse, type Call } from '../../answer';
import { formatTime } from '../../world/clock';
import { sliceAt, type Slice } from '../../world/periods';
import { companyFor, salesmanOf } from '../../world/selling/sales';
import { declarationOf, declare, settlementOf } from '../../world/selling/settlements';
import { serveSelling } from './serveSelling';

/**
 * A slice ends where the next begins, so one millisecond is taken off: July 2026 gives 2026-07-01
 * and 2026-07-31, not 2026-08-01.
 */
const daysOf = ({ from, to }: Slice) => [from, to - 1].map(time => formatTime(time, 'YYYY-MM-DD'));

function asked({ user, text }: Call) {
  const company = companyFor(user, text('orgNo'));
  const current = sliceAt('month', Date.now());
  // `current.to` is the first instant of the following month, which makes it a sure way into that
  // month, December included.
  return { company, isSigned: !!salesmanOf(company.orgNo), current, next: sliceAt('month', current.to) };
}

/** What a company means to use next month; it may change its mind until then. */
export default () =>
  serveSelling({
    QueryDeclarationEpowerData(call) {
      const { company, isSigned, current, next } = asked(call);
      const declaration = declarationOf(company, next);
      const [[byStartDate, byEndDate], [xyStartDate, xyEndDate]] = [daysOf(current), daysOf(next)];
      return {
        declarationEpower: declaration?.quantity ?? null,
        lastDeclarationEpower: isSigned ? settlementOf(company, current).declared : null,
        declarationDate: declaration ? formatTime(declaration.time) : null,
        ywfzrName: declaration?.declarant ?? null,
        byStartDate,
        byEndDate,
        xyStartDate,
        xyEndDate,
      };
    },

    SaveDeclarationEpowerData(call) {
      const { company, isSigned, next } = asked(call);
      const quantity = call.args.declarationEpower;
      if (!isSigned) refuse('该企业尚未签约');
      // A number sent as text, such as '500', is refused as well as 0.
      if (typeof quantity !== 'number' || quantity <= 0) refuse('申报电量必须大于0');
      declare(company, next, { quantity, time: Date.now(), declarant: call.user.userName });
    },
  });
