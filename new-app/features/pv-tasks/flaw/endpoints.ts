import { endpoint } from '~/core/api/endpoint';
import { multipart } from '~/core/api/multipart';
import { entity, page, simple } from '~/core/api/takes';
import { normalizeSearchParams } from '~/core/tools/normalizeSearchParams';

import { AvailablePVFlawTaskStatus, PVFlawTask, PVFlawTaskAttachment, type PVFlawTaskValues } from './record';

const PAGE_SIZE = 20;
/** The PV kind of defect. */
const queryType = 'gf';

const at = (path: string, name = [path]) =>
  ({ name: ['pv-flaw-task', ...name], via: 'micro', path: `wcccommon-microservice-business/flaw/${path}` }) as const;

export interface PVFlawTaskFilter {
  factoryId?: string;
  status?: string;
}

export const getPVFlawTaskList = endpoint({
  ...at('list'),
  send: ({ pageNo, factoryId, status = AvailablePVFlawTaskStatus.join(',') }: PVFlawTaskFilter & { pageNo: number }) => ({
    query: { queryType, sortType: '', sort: 'asc', factoryId, status, page: pageNo, results: PAGE_SIZE },
  }),
  take: page(PVFlawTask),
});

export const getPVFlawTask = endpoint({
  ...at('queryFlawByUuid', []),
  send: (uuid: string) => ({ query: { queryType, uuid, flag: '2' } }),
  take: entity(PVFlawTask),
});

/** What a new order starts with, its `uuid` included. The acceptor that the service proposes is dropped: the user chooses one. */
export const initNewPVFlawTask = endpoint<undefined, PVFlawTask>({
  ...at('queryFlawByUuid', ['template']),
  send: () => ({ query: { queryType, flag: '0' } }),
  take: entity(PVFlawTask.transform(({ postYsrId: _id, postYsrName: _name, postYsrPhone: _phone, ...template }) => template)),
});

const write = (path: string) => endpoint<PVFlawTaskValues, string>({ ...at(path), writes: true, take: simple() });

export const postPVFlawTask = write('send');
export const backPVFlawTask = write('back');
export const patchPVFlawTask = write('save');

export const deletePVFlawTask = endpoint({
  ...at('delete'),
  send: (uuids: string) => ({ query: { queryType, uuids } }),
  writes: true,
  take: simple(),
});

export const putPVFlawTaskFile = endpoint({
  ...at('attachment/upload'),
  send: ({ uuid, file }: { uuid: string; file: Blob }) => ({ query: { uuid }, body: multipart({ uploadFile: file }) }),
  writes: true,
  take: entity(PVFlawTaskAttachment),
});

export const deletePVFlawTaskFile = endpoint({
  ...at('attachment/delete'),
  send: ({ uuid, ywUuid, ywType }: Pick<PVFlawTaskAttachment, 'uuid' | 'ywUuid' | 'ywType'>) => ({
    query: normalizeSearchParams({ uuid: ywUuid, attachmentUuid: uuid, ywType }),
  }),
  writes: true,
  take: simple(),
});
