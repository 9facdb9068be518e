import type { RouteColumns } from '../lines';
import type { PatrolCheckInRecord, PatrolTaskRecord } from '../records';

/** A tap on a point's row, or the device that a tag or a code names. */
export type Arrival = { tapped: number } | { type: PatrolCheckInRecord['type']; id: string | null };

export type Outcome =
  | { refusal: string }
  | {
      /** Of the point whose report opens. */
      index: number;
      /** The progress from now on, where it has moved. */
      progress?: number;
      /** The proof of presence, which a tap is not. */
      checkIn?: PatrolCheckInRecord;
    };

/** How many points have been reached, which is the index of the one that is due. */
export const progressOf = ({ curXslxIndex }: Pick<PatrolTaskRecord, 'curXslxIndex'>) => Number(curXslxIndex) || 0;

export function reachPoint(task: PatrolTaskRecord, { isStrict }: Pick<RouteColumns, 'isStrict'>, arrival: Arrival): Outcome {
  const points = task.xslxlist ?? [];
  const due = progressOf(task);
  const isTap = 'tapped' in arrival;
  const index = isTap ? arrival.tapped : points.findIndex(({ id }) => id != null && String(id) === arrival.id);
  const point = points[index];

  if (!point) return { refusal: '设备不在巡视列表中' };
  if (index > due && (isStrict || !isTap)) return { refusal: '请按顺序巡视' };
  if (index === due && isTap && task.xslxsfsm) return { refusal: '请扫码或扫描 NFC' };
  return {
    index,
    progress: index === due ? due + 1 : undefined,
    checkIn: isTap ? undefined : { taskuuid: task.uuid, type: arrival.type, sbid: point.id, sbmc: point.name, sblx: point.cls },
  };
}
