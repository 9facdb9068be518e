/*
 * Registers the statistics of flaws: rankings broken down by level, counts by status, completion
 * and timeliness, and a paged list. All of them start from `flawsOfPeriod`, so they agree on which
 * records the user may see and which period is meant.
 */
import type { Call } from '../../answer';
import { timeOf } from '../../world/clock';
import { flaws, type Flaw } from '../../world/flows/flaws';
import type { Stamp } from '../../world/workflows';
import { completion, recordsOf, serveStatistics, tally } from './serveStatistics';

const columnOfLevel: Record<string, string> = { 10: 'lvl1', 20: 'lvl2', 30: 'lvl3' };

const flawsOfPeriod = (call: Call) => recordsOf(flaws.distribution, call);

/** A flaw that waits for its elimination and still has time is neither. */
function timeliness({ status, xqTime = '', clqxDate = '' }: Flaw & Stamp) {
  const isEliminated = status === 'QXYS' || status === 'END';
  // With a deadline of 10:00, a flaw eliminated at 10:00 is in time and one at 10:01 is not. One
  // still waiting is measured against the present.
  if ((isEliminated ? timeOf(xqTime) : Date.now()) > timeOf(clqxDate)) return 'notInTime';
  // `tally` leaves out the undefined ones, so the two counts can add up to less than the number of
  // flaws.
  return isEliminated ? 'inTime' : undefined;
}

export default () =>
  serveStatistics({
    name: 'Flaw',
    // A flaw whose level is not in the table still adds to its row's `count`, but to no column.
    ranked: call =>
      flawsOfPeriod(call).map(({ factoryId, factoryName, tbrId, tbrName, flawLevel = '' }) => ({
        factoryId,
        factoryName,
        userNo: tbrId,
        userName: tbrName,
        column: columnOfLevel[flawLevel],
      })),
    columns: Object.values(columnOfLevel),
    methods: {
      getFlawStatusStatistics: call => tally(flawsOfPeriod(call), ['QXTB', 'QXXQ', 'QXYS', 'END'], ({ status }) => status),
      getFlawFinishStatistics: call => completion(flawsOfPeriod(call), ({ status }) => status === 'END'),
      getFlawInTimeStatistics: call => tally(flawsOfPeriod(call), ['inTime', 'notInTime'], timeliness),
      queryFlawList(call) {
        // Several steps may be asked for at once, as in "QXXQ,QXYS". Without a status all are
        // listed.
        const steps = call.args.status ? call.text('status').split(',') : undefined;
        const found = flawsOfPeriod(call).filter(({ status }) => !steps || steps.includes(status));
        return call.paged(found);
      },
    },
  });
