import type { FormInstance } from '~/core/form/FormInstance';
import { valueAt } from '~/core/form/valueAt';

import type { RecordScheme, SectionScheme } from '../records';
import { concatSectionRecords, getRecordDisplayFieldName, getRecordValueFieldName, getSectionSegmentsFieldName, isPicked } from './scheme';
import { asSegment, deleteSegment, getSegment, normalizeSegment, setSegment } from './segments';

/** Which part of a record's texts a row edits. */
export interface Place {
  /** Absent where there is but one segment. */
  index?: number;
  /** Its section may get more segments, however many it has now. */
  repeats: boolean;
}

export const readSegment = (form: FormInstance, name: string, { index }: Place) => getSegment(valueAt<string>(form, name), index);

/** The text of a field with another part in this place. */
export const withSegment = (form: FormInstance, name: string, { index, repeats }: Place, part: string) =>
  setSegment(valueAt<string>(form, name), index, repeats ? asSegment(part) : part);

export function writePick(form: FormInstance, record: RecordScheme, place: Place, { value, name }: { value: string; name: string }) {
  const write = (field: string, part: string) => form.change(field, withSegment(form, field, place, part));
  form.batch(() => {
    write(getRecordValueFieldName(record), value);
    write(getRecordDisplayFieldName(record), name);
  });
}

const countOf = (form: FormInstance, section: SectionScheme): number => valueAt<number>(form, getSectionSegmentsFieldName(section)) || 1;

function recount(form: FormInstance, section: SectionScheme, count: number, rewrite: (text?: string) => string) {
  const fields = concatSectionRecords(section).flatMap(record =>
    isPicked(record) ? [getRecordValueFieldName(record), getRecordDisplayFieldName(record)] : getRecordValueFieldName(record),
  );
  form.batch(() => {
    for (const name of new Set(fields)) form.change(name, rewrite(valueAt<string>(form, name)));
    form.change(getSectionSegmentsFieldName(section), count);
  });
}

export function addSegment(form: FormInstance, section: SectionScheme) {
  const count = countOf(form, section) + 1;
  recount(form, section, count, text => normalizeSegment(text, count));
}

export function removeSegment(form: FormInstance, section: SectionScheme, index: number) {
  const count = countOf(form, section);
  // A second tap may come before the icon has gone.
  if (count > 1 && index < count) recount(form, section, count - 1, text => deleteSegment(text, index));
}
