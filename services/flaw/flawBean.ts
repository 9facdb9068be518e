import type { Dayjs } from 'dayjs';
import { z } from 'zod';

import { addresses, figure, text } from '~/core/workflow/fieldSchemas';

export const FlawStatus = { QXTB: 'QXTB', QXSH: 'QXSH', QXSB: 'QXSB', QXXQ: 'QXXQ', QXYS: 'QXYS', END: 'END' } as const;

export const FlawLevelValue = { NORMAL: '10', URGENCY: '20', SERIOUS: '30' } as const;
export const FlawLevelName = { NORMAL: '一般缺陷', URGENCY: '紧急缺陷', SERIOUS: '严重缺陷' } as const;

/** The codes don't rise with the haste: an urgent flaw has less time than a serious one. */
const levels = [
  { value: FlawLevelValue.NORMAL, color: '#E6AD00', time: 6, unit: 'month' },
  { value: FlawLevelValue.URGENCY, color: '#F57618', time: 1, unit: 'day' },
  { value: FlawLevelValue.SERIOUS, color: '#E54545', time: 30, unit: 'day' },
] as const;

const levelOf = (code: unknown) => levels.find(({ value }) => value === code);

export const colorOfLevel = (code: unknown) => levelOf(code)?.color;

/** By when a flaw must be dealt with. Nothing for a level that the app doesn't know. */
export function deadlineOf(code: unknown, foundAt: Dayjs) {
  const level = levelOf(code);
  return level && foundAt.add(level.time, level.unit);
}

// prettier-ignore
const fields = {
  uuid: text, status: text, statusName: text, flawNo: text, address: text, latitude: figure, longitude: figure,
  // The report: unit, class of device, device, level, description; finder, time found, deadline; who reports it, and who is to mend it.
  factoryId: text, factoryName: text, assetType: text, assetTypeName: text, assetId: text, assetName: text,
  flawLevel: text, flawLevelName: text, qxxxms: text, attachUrls: addresses,
  fxrname: text, fxDate: text, clqxDate: text,
  tbDeptNo: text, tbDeptName: text, tbrId: text, tbrName: text, tbDate: text, arrangeXqrId: text, arrangeXqrName: text,
  // The review: whether there is one, by whom, and its result.
  shFlag: text, shFlagName: text, bmshrId: text, bmshrName: text, bmshrPhone: text, bmshjg: text, bmshjgName: text, shExplain: text,
  // The escalation, likewise.
  sbFlag: text, sbFlagName: text, sbshrId: text, sbshrName: text, sbshrPhone: text, ldshjg: text, ldshjgName: text, sbExplain: text,
  // The elimination: device, cause, time, result, by whom, who is to accept it, and what was done.
  xqqxAssetId: text, xqqxAssetName: text, xqqxReason: text, xqTime: text, xqjg: text, xqjgName: text, xqrId: text, xqrName: text,
  postYsrId: text, postYsrName: text, clqksm: text,
  // The acceptance: result, by whom, when, and a remark.
  ysjr: text, ysjrName: text, ysrId: text, ysrName: text, ysTime: text, ysqk: text,
};

export type FlawBean = z.infer<z.ZodObject<typeof fields>>;

/** A defect found on equipment, in whichever business line. Fields that the app doesn't know are kept. */
export const FlawBean: z.ZodType<FlawBean> = z.looseObject(fields);
