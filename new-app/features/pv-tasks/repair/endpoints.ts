import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { AsText, OptionalFigure } from '~/core/api/replyParts';
import { list, page, plain, simple } from '~/core/api/takes';
import * as dn from '~/services/repair/dn/endpoints';

// These orders are the records of the legacy screens' PV repairs, whose calls serve here too.
export type RepairTask = dn.DNRepair;

/** In the order of the steps. */
export const RepairTaskStatus = { accept: 'gzsl', handle: 'gzqx', archive: 'gzgd', end: 'end' } as const;
export const AvailableRepairTaskStatus = [RepairTaskStatus.handle, RepairTaskStatus.archive];

const PAGE_SIZE = 20;
const AT = 'pdm-microservice-business/pdm/repair';
const businessModel = '20';

const named = (name: string) => ({ name: ['PV Repair', name], via: 'micro' }) as const;
const byUuid = (uuid: string) => ({ query: { uuid } });

export type RepairTaskRow = dn.RepairTaskRow;

export interface RepairTaskFilter {
  status?: string;
  factoryId?: string;
}

export const getRepairTaskList = endpoint({
  ...named('tasks'),
  method: 'get',
  path: `${AT}/page`,
  send: (params: RepairTaskFilter & { pageNo: number }) => ({ query: { businessModel, ...params, pageSize: PAGE_SIZE } }),
  take: page(dn.repairTaskScheme()),
});

export const getRepairTaskStatusCount = endpoint({
  ...named('status-count'),
  method: 'get',
  path: `${AT}/status-count`,
  send: (factoryId?: string) => ({ query: { businessModel, status: AvailableRepairTaskStatus.join(','), factoryId } }),
  take: list(z.object({ total: OptionalFigure, status: AsText })),
});

export const getRepairTask = endpoint({ ...dn.getRepairTask, ...named('task') });

/** The acceptor starts unchosen, whoever the service proposes. */
export const getRepairTaskDefaultValues = endpoint<{ orgNo?: string }, RepairTask>({
  ...dn.initRepairTask,
  ...named('default values'),
  take: reply => ({ ...dn.initRepairTask.take(reply), slrId: '', slrName: '' }),
});

export const postRepairTask = endpoint({ ...dn.postRepairTask, ...named('post') });

export const deleteRepairTask = endpoint({ ...named('delete'), path: `${AT}/delete`, send: byUuid, writes: true, take: simple() });

export const postRepairTaskAttachment = endpoint({ ...dn.uploadAttachment, ...named('upload') });

export const deleteRepairTaskAttachment = endpoint({ ...dn.deleteAttachment, ...named('delete attachment') });

export const checkCurrentUserHasPVProcessPermission = endpoint({
  ...named('review-permission'),
  path: 'apply-common-microservice-business/apply/common/checkUserAuth',
  send: byUuid,
  take: plain(z.object({ result: z.boolean() }).transform(({ result }) => result)),
});
