import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { acknowledged, entity, usableList } from '~/core/api/takes';
import { storedRecordOf } from '~/core/ticket/endpoints';
import type { TicketRecord } from '~/core/ticket/model/TicketKind';
import { text } from '~/core/workflow/fieldSchemas';

import { powerStartStop, Status } from './kinds/powerStartStop';
import type { CandidateType } from './kinds/stepRows';

const method = (name: string) => ({ name: `outage-${name}`, via: 'olderMicro', path: `${powerStartStop.path}/${name}` }) as const;

const writing = (name: string) =>
  endpoint<TicketRecord, TicketRecord>({
    ...method(name),
    send: json => ({ json }),
    writes: true,
    take: entity(storedRecordOf(powerStartStop)),
  });

export const saveTicket = writing('save');
export const sendTicket = writing('send');

export const deleteTicket = endpoint({
  ...method('delete'),
  send: ({ uuid }: TicketRecord) => ({ query: { uuid } }),
  writes: true,
  take: acknowledged(),
});

const ProcessEntry = z.object({
  id: text,
  taskDefName: text,
  taskStatus: text,
  beginTime: text,
  endTime: text,
  taskUserName: text,
  backReason: text,
  note: z.array(text).nullish(),
});
export type ProcessEntry = z.infer<typeof ProcessEntry>;

export const getProcessTaskList = endpoint({
  ...method('getProcessTaskList'),
  send: ({ uuid, status }: Pick<TicketRecord, 'uuid' | 'status'>) => ({ query: { uuid, isEnd: status === Status.End ? '1' : '0' } }),
  take: usableList(ProcessEntry),
});

const Unit = z.object({ value: text, name: text });
export type Unit = z.infer<typeof Unit>;
export const ALL_UNITS = { value: '', name: '全部' };

/** The departments that do maintenance. */
export const getUnits = endpoint({ ...method('jxdwList'), take: usableList(Unit) });

const Candidate = z.object({ userName: text, userNo: text, userMobile: text, deptName: text });
export type Candidate = z.infer<typeof Candidate>;

export const getCandidates = endpoint({
  ...method('getApUnderList'),
  send: (query: { type: CandidateType; deptNo?: string }) => ({ query }),
  take: usableList(Candidate),
});
