import { readDate } from '~/core/form/dateText';
import { SimpleListItem, type SimpleListItemProps } from '~/core/kit/SimpleListItem';
import { useTheme } from '~/core/kit/ThemeProvider';
import { TO_THE_SECOND } from '~/core/workflow/defaults';
import { placeOfRecord } from '~/core/workflow/placeOfRecord';
import type { CardProps } from '~/core/workflow/RecordList';

import type { DebugRecord, RepairTaskRecord } from './records';

const YELLOW = '#E5B217';

/** An order as the map shows it. */
export const placeOfRepairTask = (order: RepairTaskRecord) => placeOfRecord(order, order.taskNo);

interface FrameProps extends CardProps<RepairTaskRecord | DebugRecord>, Pick<SimpleListItemProps, 'tag' | 'children'> {
  time?: string | null;
}

const Frame = ({ record, index, time, onLocate, ...card }: FrameProps) => (
  <SimpleListItem
    {...card}
    indexSpacing={index}
    title={record.factoryName}
    content={record.taskNo}
    contentExtra={readDate(time, TO_THE_SECOND)?.format(TO_THE_SECOND) ?? time}
    footer={record.address}
    locateFooter={onLocate !== undefined}
    onLocate={onLocate}
  />
);

/** An order as its crew sees it: with the person in charge. */
export function RepairTaskCard(card: CardProps<RepairTaskRecord>) {
  const { slTime, statusName, fzrName, fzrPhone, faultphenomenon } = card.record;
  return (
    <Frame {...card} time={slTime} tag={statusName ? { text: statusName, color: YELLOW } : undefined}>
      <SimpleListItem.ContentLine value={`负责人: ${fzrName || '暂无'} ${fzrPhone ?? ''}`} />
      <SimpleListItem.ContentLine value={faultphenomenon} />
    </Frame>
  );
}

/** An order for those who only follow it. Its tag is the state unless given. */
export const PlainRepairTaskCard = ({ tag, ...card }: CardProps<RepairTaskRecord> & { tag?: string }) => (
  <Frame {...card} time={card.record.slTime} tag={tag ?? card.record.statusName}>
    <SimpleListItem.ContentLine value={card.record.faultphenomenon} />
  </Frame>
);

const MENDED = '10';

export function DebugRecordCard(card: CardProps<DebugRecord>) {
  const { clTime, clResult, clResultName } = card.record;
  const { brand_primary: brand } = useTheme();
  return (
    <Frame {...card} time={clTime} tag={clResultName ? { text: clResultName, color: clResult === MENDED ? brand : YELLOW } : undefined} />
  );
}

/** A fault record with its description. */
export const PlainDebugRecordCard = (card: CardProps<DebugRecord>) => (
  <Frame {...card} time={card.record.clTime} tag={card.record.clResultName}>
    <SimpleListItem.ContentLine value={card.record.conditionState} />
  </Frame>
);
