import { camelCase, capitalize } from 'es-toolkit';

import type { RowTable } from './RowTable';
import type { TicketKind, TicketRecord } from './TicketKind';

// What follows from a kind: its keys, statuses and paths.

/** The step of a draft, and the one after the last. */
export const DRAFT = 'np';
export const ARCHIVED = 'gd';

export const keyOf = ({ keys }: Pick<TicketKind, 'keys'>, snakeKey: string) => (keys === 'camel' ? camelCase(snakeKey) : snakeKey);

export const statusOf = ({ statusPrefix }: TicketKind, step: string) => statusPrefix + step;

/** Nothing for a status that is no step of the kind. */
export const stepAt = (kind: TicketKind, status: unknown) => Object.keys(kind.steps).find(step => statusOf(kind, step) === status);

/** The filters of a list: "全部", then each step. */
export const getStatusList = (kind: TicketKind) => [
  { name: '全部', id: (kind.allInOrder ?? Object.keys(kind.steps)).map(step => statusOf(kind, step)).join(',') },
  ...Object.entries(kind.steps)
    .filter(([step]) => kind.allInOrder?.includes(step) ?? true)
    .map(([step, { title }]) => ({ name: title, id: statusOf(kind, step) })),
];

export const pathsOf = ({ path, infix, paths }: TicketKind) => ({
  list: `${path}/query${infix}Data`,
  detail: `${path}/init${infix}Detail`,
  pdf: `${path}/download${infix}Pdf`,
  write: (step: string, intent: 'save' | 'send') => `${path}/${intent}In${capitalize(step)}`,
  ...paths,
});

export const tablePathsOf = ({ path, infix }: TicketKind, { of, paths }: RowTable) => ({
  list: `${path}/query${infix}${of}Data`,
  save: `${path}/save${infix}${of}`,
  remove: `${path}/delete${infix}${of}`,
  ...paths,
});

/** A field as users read it: one that is absent reads as nothing. */
export const textOf = (value: unknown) => (typeof value === 'string' || typeof value === 'number' ? String(value) : '');

export const numberOf = (record: TicketRecord) => textOf(record.task_no) || textOf(record.taskNo);

/** What a notice calls a ticket: "线路二种 XL-0012". */
export const nameOf = ({ kind }: Pick<TicketKind, 'kind'>, record: TicketRecord) => `${kind} ${numberOf(record)}`.trimEnd();
