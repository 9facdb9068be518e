import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { AsText, Label, OptionalFigure } from '~/core/api/replyParts';
import { list, page, simple } from '~/core/api/takes';
import { CustomApiError } from '~/core/errors/errors';

import { AvailablePVPatrolTaskStatus, PVPatrolTask, PVPatrolTaskEntryGroup, PVPatrolTaskErrorEntry } from './record';

const PAGE_SIZE = 20;

const at = (path: string, ...name: string[]) =>
  ({ name: ['pv-patrol-task', ...name], via: 'micro', path: `pvm-microservice-business/pv/v2/tour/${path}` }) as const;

const byUuid = (uuid: string) => ({ query: { uuid } });
const takePage = page(PVPatrolTask);

export interface PVPatrolTaskFilter {
  factoryId?: string;
  zt?: string;
}

export const getPVPatrolTaskList = endpoint({
  ...at('queryTourTaskData', 'list'),
  send: ({ pageNo, factoryId, zt = AvailablePVPatrolTaskStatus.join(',') }: PVPatrolTaskFilter & { pageNo: number }) => ({
    query: { factoryId, zt, pageNo, pageSize: PAGE_SIZE },
  }),
  take: takePage,
});

export const getPVPatrolTask = endpoint({
  ...at('queryTourTaskData'),
  send: byUuid,
  take(reply) {
    const [record] = takePage(reply).list;
    if (!record) throw new CustomApiError('工单不存在');
    return record;
  },
});

const takeCatalogue = list(PVPatrolTaskEntryGroup);

/** The catalogue, the same for every patrol. One without any item would let a patrol pass with nothing checked. */
export const getPVPatrolTaskEntries = endpoint<undefined, PVPatrolTaskEntryGroup[]>({
  ...at('getTaskItems', 'entries'),
  take(reply) {
    const groups = takeCatalogue(reply);
    if (groups.every(({ children }) => children.length === 0)) throw new CustomApiError('未获取到巡视项');
    return groups;
  },
});

export const getPVPatrolTaskErrorEntries = endpoint({
  ...at('getTaskErrorItems', 'error-entries'),
  send: byUuid,
  take: list(PVPatrolTaskErrorEntry),
});

export const postPVPatrolTask = endpoint<Partial<PVPatrolTask>, string>({ ...at('app/send', 'send'), writes: true, take: simple() });

export const patchPVPatrolTask = endpoint<Partial<PVPatrolTask>, string>({ ...at('app/save', 'save'), writes: true, take: simple() });

export const deletePVPatrolTask = endpoint({ ...at('deleteTourTask', 'delete'), send: byUuid, writes: true, take: simple() });

const takeCounts = list(z.object({ status: AsText, name: Label, orderCount: OptionalFigure }));

/** Of the statuses that are listed. */
export const getPVPatrolTaskCountGroupByStatus = endpoint({
  ...at('getTaskStatusCountList', 'count-group-by-status'),
  send: ({ factoryId }: Pick<PVPatrolTaskFilter, 'factoryId'>) => ({ query: { factoryId } }),
  take: reply => takeCounts(reply).filter(({ status }) => AvailablePVPatrolTaskStatus.includes(Number(status))),
});
