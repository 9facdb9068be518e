import type { RecordScheme, SectionScheme } from '../records';

/** The records whose value is a code, which reads otherwise. */
export const RecordKind = { choice: '2', device: '3', user: '4' } as const;

export const isPicked = ({ taglx }: RecordScheme) => Object.values(RecordKind).some(kind => kind === taglx);

/** The test data of switchgear stand once for each tested unit. */
export const isSectionMultiple = ({ id, pathid }: SectionScheme) => id === 'sysj' && pathid === 'gyg';

export const sectionOf = (scheme: readonly SectionScheme[], code: string) => scheme.find(({ id }) => id === code);

export const concatSectionRecords = ({ children }: SectionScheme) => children.flatMap(({ models }) => models);

export const getRecordValueFieldName = ({ uuid }: RecordScheme) => `extras.${uuid}.value`;
export const getRecordDisplayFieldName = ({ uuid }: RecordScheme) => `extras.${uuid}.translatevalue`;
export const getSectionSegmentsFieldName = ({ id }: SectionScheme) => `segments.${id}`;

/** The display field of the first record whose name contains the label. */
export function getLabelUuid(label: string, records: readonly RecordScheme[]) {
  const record = records.find(({ tagmc }) => tagmc.includes(label));
  return record && getRecordDisplayFieldName(record);
}

/** The same, but a record of that very name comes first: "AB(ao)_I" is also a part of "AB(ao)_II". */
export function findDisplayField(label: string, records: readonly RecordScheme[]) {
  const named = records.find(({ tagmc }) => tagmc === label);
  return named ? getRecordDisplayFieldName(named) : getLabelUuid(label, records);
}
