import { setIn } from '~/core/form/values';
import { isLocalFile } from '~/core/kit/isLocalFile';
import { putOSSObject } from '~/core/media/putOSSObject';

import { cabinetsOf, type PatrolTaskRecord } from '../records';

type Place = [path: string, address: string];

const placesIn = (path: string, addresses?: readonly string[] | null) =>
  (addresses ?? []).map((address, at): Place => [`${path}.${at}`, address]);

const picturesOf = ({ reportList, fjQrr, xslxlist }: PatrolTaskRecord): Place[] => [
  ...(reportList ?? []).flatMap((report, at) =>
    cabinetsOf(report).flatMap(({ cabinet, path }) => placesIn(`reportList.${at}.${path}.fjUuids`, cabinet.fjUuids)),
  ),
  ['fjQrr', fjQrr ?? ''],
  ...(xslxlist ?? []).flatMap(({ errorpicurls }, at) => placesIn(`xslxlist.${at}.errorpicurls`, errorpicurls)),
];

/** The task with addresses in place of the pictures that are still on the phone. Each is uploaded once, one after the other. */
export async function savePatrolTaskAssets<Task extends PatrolTaskRecord>(task: Task) {
  const stored = new Map<string, string>();
  let whole = task;
  for (const [path, address] of picturesOf(task)) {
    if (!isLocalFile(address)) continue;
    if (!stored.has(address)) stored.set(address, (await putOSSObject(address)).url);
    whole = setIn(whole, path, stored.get(address));
  }
  return whole;
}
