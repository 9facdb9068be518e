/*
 * Registers the statistics of patrols: rankings by type, a count of finished and unfinished, and a
 * paged list. Each takes its records from `patrolsOfPeriod`, and `isFinished` decides both in the
 * count and in the list.
 */
import { omit } from 'es-toolkit';

import type { Call } from '../../answer';
import { FINISHED, patrols } from '../../world/flows/patrols';
import type { Stamp } from '../../world/workflows';
import { completion, recordsOf, serveStatistics } from './serveStatistics';

/**
 * Keys like these are listed in ascending order, so `Object.values` gives `lsxs` before `jhxs`.
 */
const columnOfType: Record<string, string> = { 6: 'jhxs', 5: 'lsxs' };

const patrolsOfPeriod = (call: Call) => recordsOf(patrols.distribution, call);
const isFinished = ({ status }: Stamp) => status === FINISHED;

export default () =>
  serveStatistics({
    name: 'Patrol',
    ranked: call =>
      patrolsOfPeriod(call).map(({ factoryId, factoryName, xsrId, xsrName, tourProperty = '' }) => ({
        factoryId,
        factoryName,
        userNo: xsrId,
        userName: xsrName,
        column: columnOfType[tourProperty],
      })),
    columns: Object.values(columnOfType),
    methods: {
      getPatrolResultStatistics: call => completion(patrolsOfPeriod(call), isFinished),
      queryPatrolTaskList(call) {
        const { finished } = call.args;
        // `finished` has to be a boolean, as the comparison is strict. Left out or null, it lets
        // every patrol through.
        const found = patrolsOfPeriod(call).filter(task => finished == null || isFinished(task) === finished);
        return call.paged(found).map(task => omit(task, ['reportList']));
      },
    },
  });
