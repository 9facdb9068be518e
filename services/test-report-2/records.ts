import { z } from 'zod';

import { listOf } from '~/core/api/replyParts';
import { entriesOf, text } from '~/core/workflow/fieldSchemas';

const word = text.transform(value => value ?? '');

export const TestReportStatus = { filling: '0', inReview: '1', reviewed: '2' } as const;

export const TestReportBaseInfo = z.looseObject({
  uuid: text,
  /** The report's number. */
  bh: text,
  /** The customer's station in the device tree. */
  khid: text,
  khmc: text,
  /** What was tested for, and when. */
  symc: text,
  syrq: text,
  /** Who entered it, and when. */
  username: text,
  userno: text,
  istrq: text,
  status: text,
  statusmc: text,
  /** The reviewer. */
  shr: text,
});
export type TestReportBaseInfo = z.infer<typeof TestReportBaseInfo>;

export const Attachment = z.object({ id: word, url: word, name: word });
export type Attachment = z.infer<typeof Attachment>;

export const TestReportChildInfo = z.looseObject({
  uuid: text,
  baseid: text,
  /** The type of test, and its name. */
  sylx: text,
  sylxmc: text,
  bh: text,
  /** The summary of its values: device or project, date, conclusion. */
  sborgcmc: text,
  syrq: text,
  syjl: text,
  fjlist: entriesOf(Attachment),
});
export type TestReportChildInfo = z.infer<typeof TestReportChildInfo>;

export const TestReportTypeCode = z.object({ id: word, name: word });

/** One input of a sub-report. */
const RecordScheme = z.object({
  uuid: word,
  tagmc: word,
  /** A `RecordKind`; anything else is a free text. */
  taglx: text,
  unit: text,
  codelist: listOf(z.object({ name: word, value: word })),
  sylx: text,
  syxlx: text,
});
export type RecordScheme = z.infer<typeof RecordScheme>;

const GroupScheme = z.object({ id: word, name: word, models: listOf(RecordScheme) });
export type GroupScheme = z.infer<typeof GroupScheme>;

export const SectionScheme = z.object({
  id: word,
  /** The type of test. */
  pathid: text,
  name: word,
  children: listOf(GroupScheme),
});
export type SectionScheme = z.infer<typeof SectionScheme>;

/** A stored value. */
export const RecordItem = z.object({
  /** The `uuid` of its record in the scheme. */
  modelid: word,
  value: text,
  /** How it reads; never sent. */
  translatevalue: text,
});
export type RecordItem = z.infer<typeof RecordItem>;
