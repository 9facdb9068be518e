import { SimpleListItem } from '~/core/kit/SimpleListItem';
import type { CardProps } from '~/core/workflow/RecordList';

import { numberOf, textOf } from '../model/names';
import type { CardTexts, TicketRecord } from '../model/TicketKind';

interface TicketCardProps extends CardProps<TicketRecord> {
  texts: CardTexts;
  /** False where something around it keeps the margins. */
  isSpaced: boolean;
}

export function TicketCard({ record, index, texts, isSpaced, onPress, onLongPress }: TicketCardProps) {
  const { title, lines, footer, color } = texts;
  const status = textOf(record.status_name ?? record.statusName);
  return (
    <SimpleListItem
      indexSpacing={isSpaced ? index : undefined}
      title={title ?? textOf(record.org_name ?? record.orgName)}
      subTitle={numberOf(record)}
      tag={status ? { text: status, color } : undefined}
      footer={footer}
      onPress={onPress}
      onLongPress={onLongPress}
    >
      {lines.map((line, at) => (
        <SimpleListItem.ContentLine key={at} secondary={at > 0} value={line} />
      ))}
    </SimpleListItem>
  );
}
