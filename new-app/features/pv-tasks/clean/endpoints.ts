import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { AsText, Label, OptionalFigure } from '~/core/api/replyParts';
import { entity, list, page, simple } from '~/core/api/takes';
import { normalizeSearchParams } from '~/core/tools/normalizeSearchParams';
import { text } from '~/core/workflow/fieldSchemas';

import {
  AvailableCleanTaskStatus,
  CleanTaskDataItem,
  CleanTaskEffect,
  CleanTaskSummary,
  formatValues,
  type CleanTaskValues,
} from './record';

const PAGE_SIZE = 100;

const at = (name: string, path: string) =>
  ({ name: ['PVCleanTask', name], via: 'micro', path: `ism-microservice-business/workorder/pvclean/${path}` }) as const;

const byUuid = (uuid: string) => ({ query: { uuid } });

export interface CleanTaskFilter {
  status?: string;
  stationId?: string;
}

export const getCleanTaskStatusSummary = endpoint({
  ...at('status summary', 'getOrderStatusList'),
  send: (psrId?: string) => ({ query: { initStatus: AvailableCleanTaskStatus.join(','), psrId } }),
  take: list(z.object({ status: AsText, name: Label, orderCount: OptionalFigure })),
});

export const getCleanTasks = endpoint({
  ...at('tasks', 'getPvCleanOrderList'),
  send: ({ pageNo, status, stationId }: CleanTaskFilter & { pageNo: number }) => ({
    query: { pageNo, pageSize: PAGE_SIZE, status, psrId: stationId },
  }),
  take: page(CleanTaskSummary),
});

export const getCleanTaskItems = endpoint({ ...at('task', 'getDetailDataList'), send: byUuid, take: list(CleanTaskDataItem) });

export const getCleanTaskBaseInfo = endpoint({
  ...at('base info', 'getOrderBaseInfoByUuid'),
  send: byUuid,
  take: entity(z.object({ status: text })),
});

export const getCleanTaskEffectData = endpoint({ ...at('effect', 'getOrderEleDiffInfo'), send: byUuid, take: entity(CleanTaskEffect) });

export const postNewCleanTask = endpoint({
  ...at('create', 'createPVCleanWorkOrder'),
  send: (values: CleanTaskValues) => ({ query: normalizeSearchParams({ psrId: values.epower, dataItems: formatValues(values) }) }),
  writes: true,
  take: simple(),
});

const withItems = ({ uuid, values }: { uuid: string; values: CleanTaskValues }) => ({ query: { uuid, dataItems: formatValues(values) } });

export const postHandleCleanTask = endpoint({ ...at('send', 'sendPVCleanWorkOrder'), send: withItems, writes: true, take: simple() });

export const saveCleanTask = endpoint({ ...at('save', 'savePVCleanWorkOrder'), send: withItems, writes: true, take: simple() });

export const postVerifyCleanTask = endpoint({
  ...at('review', 'reviewPVCleanWorkOrder'),
  send: ({ id, pass, comment }: { id: string; pass: boolean; comment: string }) => ({
    query: { uuid: id, flag: pass ? 'T' : 'F', suggesstions: comment },
  }),
  writes: true,
  take: simple(),
});

export const deleteCleanTask = endpoint({ ...at('delete', 'deletePVCleanWorkOrder'), send: byUuid, writes: true, take: simple() });
