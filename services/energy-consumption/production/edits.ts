import type { ProductionChange, ProductionRecord } from '../state/endpoints';

export type Typed = Partial<Record<'sjcl' | 'sjcz', string>>;

/** What has been typed, by the record's `uuid`: so it stays when newer records arrive, whose untouched values then count. */
export type Edits = Readonly<Record<string, Typed | undefined>>;

const FIELDS = ['sjcl', 'sjcz'] as const;

/** Also for the text "12" in place of the number 12, though that is no change to send. */
export const isDirty = (records: readonly ProductionRecord[], edits: Edits) =>
  records.some(record => FIELDS.some(field => (edits[record.uuid]?.[field] ?? record[field] ?? '') !== (record[field] ?? '')));

/** A change carries both values of its record. */
export const changesOf = (records: readonly ProductionRecord[], edits: Edits): ProductionChange[] =>
  records.flatMap(({ uuid, sjcl, sjcz }) => {
    const [held, now] = [
      { sjcl, sjcz },
      { sjcl, sjcz, ...edits[uuid] },
    ];
    return FIELDS.some(field => String(now[field] ?? '') !== String(held[field] ?? '')) ? [{ uuid, ...now }] : [];
  });
