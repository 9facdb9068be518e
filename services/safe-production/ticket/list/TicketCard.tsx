import { SimpleListItem } from '~/core/kit/SimpleListItem';
import type { CardProps } from '~/core/workflow/RecordList';

import { textOf } from '../model/names';
import type { TicketRecord } from '../model/TicketKind';

export interface CardTexts {
  lines: readonly [first: string, second?: string];
  footer?: string;
  /** Of the tag; the brand's unless given. */
  color?: string;
}

export const numberOf = (record: TicketRecord) => textOf(record.task_no ?? record.taskNo);

export function TicketCard({ record, index, texts, onPress, onLongPress }: CardProps<TicketRecord> & { texts: CardTexts }) {
  const { lines, footer, color } = texts;
  const status = textOf(record.status_name ?? record.statusName);
  return (
    <SimpleListItem
      indexSpacing={index}
      title={textOf(record.org_name ?? record.orgName)}
      subTitle={numberOf(record)}
      tag={status ? { text: status, color } : undefined}
      footer={footer}
      onPress={onPress}
      onLongPress={onLongPress}
    >
      <SimpleListItem.ContentLine value={lines[0]} />
      <SimpleListItem.ContentLine secondary value={lines[1]} />
    </SimpleListItem>
  );
}
