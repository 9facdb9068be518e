import { sortBy } from 'es-toolkit';
import { z } from 'zod';

import { AsText, Label, OptionalFigure } from '~/core/api/replyParts';
import { escapeForPath } from '~/core/form/values';
import { addresses, text } from '~/core/workflow/fieldSchemas';

/** In the order of the steps. */
export const PVPatrolTaskStatus = { plan: 0, handle: 1, verify: 2, archive: 3, finish: 4 } as const;
export const AvailablePVPatrolTaskStatus: number[] = [PVPatrolTaskStatus.handle, PVPatrolTaskStatus.verify];

export const PVPatrolVerifyResult = { resolve: '1', reject: '0' } as const;

/** An item without a status has not been patrolled. */
export const PVPatrolItemStatus = { normal: '0', error: '1' } as const;

/** What was found at one item of the catalogue. */
export const PVPatrolTaskErrorEntry = z.looseObject({ code: AsText, remark: text, itemStatus: text, errorpicurls: addresses });
export type PVPatrolTaskErrorEntry = z.infer<typeof PVPatrolTaskErrorEntry>;

const Item = z.object({ code: AsText.pipe(z.string().min(1)), name: Label });
export type CatalogueItem = z.infer<typeof Item>;

/** Whole or not at all: an item that is left out would count as patrolled. */
export const PVPatrolTaskEntryGroup = z.object({ code: AsText, name: Label, children: z.array(Item) });
export type PVPatrolTaskEntryGroup = z.infer<typeof PVPatrolTaskEntryGroup>;

/** Fields that the app doesn't read travel back as they came. */
// prettier-ignore
const Fields = z.object({
  uuid: z.string(), taskNo: text, zt: OptionalFigure, factoryId: text, factoryName: text, address: text, contactname: text,
  telephone: text, tourTime: text, xsrId: text, xsrName: text, xsrTelephone: text, xscyId: text, xscyName: text, ysrId: text, ysrName: text,
  bz: text, bzrId: text, bzrName: text, bzTime: text, lxr: text, lxdh: text,
  weather: text, temp: text, startTime: text, endTime: text, jlContent: text, xsxjContent: text, cljgFjUrls: addresses, qrrFj: text, qrTime: text,
  shjlFlag: text, shMemo: text, shrId: text, shrName: text,
});
export const PVPatrolTask = Fields.loose();
export type PVPatrolTask = z.infer<typeof Fields>;

export type Findings = Record<string, PVPatrolTaskErrorEntry | undefined>;
export type PVPatrolTaskValues = Partial<PVPatrolTask> & { errorDevMap?: Findings };

/** An item's key in `errorDevMap`. */
const findingKey = (code: string) => `_${escapeForPath(code)}`;

/**
 * The key of what was found in order, which the service drops. It stands beside the findings and gives way to them: a colleague may find
 * something there meanwhile.
 */
const passedKey = (code: string) => `passed_${escapeForPath(code)}`;

export const findingOf = (findings: Findings | undefined, code: string) => findings?.[findingKey(code)] ?? findings?.[passedKey(code)];

/** Where an entry is put. What its user has seen he may take back. */
export const pathOfFinding = (findings: Findings | undefined, { code, itemStatus }: PVPatrolTaskErrorEntry) =>
  `errorDevMap.${itemStatus === PVPatrolItemStatus.normal && !findings?.[findingKey(code)] ? passedKey(code) : findingKey(code)}`;

export const parsePVPatrolTaskFormValues = (record: PVPatrolTask, items?: PVPatrolTaskErrorEntry[]): PVPatrolTaskValues => ({
  ...record,
  lxr: record.contactname,
  lxdh: record.telephone,
  ...(items && { errorDevMap: Object.fromEntries(items.map(item => [findingKey(item.code), item])) }),
});

/** What a save keeps of the findings, by their codes: a list, so that one more or less counts as a difference. */
export const savedFindings = ({ errorDevMap = {} }: PVPatrolTaskValues) =>
  sortBy(
    Object.values(errorDevMap).flatMap(item => (item?.itemStatus === PVPatrolItemStatus.error ? [item] : [])),
    ['code'],
  );

export function formatPVPatrolTaskFormValues({ errorDevMap, ...record }: PVPatrolTaskValues) {
  if (!errorDevMap) return record;
  return { ...record, devErrors: Object.values(errorDevMap).filter(item => item && item === findingOf(errorDevMap, item.code)) };
}
