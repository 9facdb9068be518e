import type { RecordSummary } from './endpoints';

export const ComRecordStatus = {
  none: '10',
  fillup: '20',
  recording: '30',
  signing: '40',
  expiry: '50',
  signed: '60',
  confirm: '70',
} as const;

/** In the order of the codes. */
export const ComRecordStatusConfigMap: Readonly<Record<string, { name: string; color: string }>> = {
  [ComRecordStatus.none]: { name: '未备案', color: '#52cd7b' },
  [ComRecordStatus.fillup]: { name: '预备案', color: '#4FD0FF' },
  [ComRecordStatus.recording]: { name: '备案中', color: '#EA6967' },
  [ComRecordStatus.signing]: { name: '签约中', color: '#EDB655' },
  [ComRecordStatus.expiry]: { name: '已逾期', color: '#E7686A' },
  [ComRecordStatus.signed]: { name: '已签约', color: '#B6B3B6' },
  [ComRecordStatus.confirm]: { name: '待确认', color: '#FF8B4C' },
};

/** Whether a record can be handed to another salesman from the app. Requests that exist are listed and audited either way. */
export const RecordTransformEnabled: boolean = false;

/** A status that the table lacks is shown in the server's words, in the flag's own colour. */
export function statusTagOf({ recordStatus, recordStatusName }: RecordSummary) {
  const known = ComRecordStatusConfigMap[recordStatus ?? ''];
  const text = known?.name ?? recordStatusName;
  return text ? { text, color: known?.color } : undefined;
}
