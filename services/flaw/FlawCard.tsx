import { readDate } from '~/core/form/dateText';
import { SimpleListItem } from '~/core/kit/SimpleListItem';
import { TO_THE_MINUTE } from '~/core/workflow/defaults';
import { placeOfRecord } from '~/core/workflow/placeOfRecord';
import type { CardProps } from '~/core/workflow/RecordList';

import { colorOfLevel, type FlawBean } from './flawBean';

/** A flaw as the map shows it. */
export const placeOfFlaw = (flaw: FlawBean) => placeOfRecord(flaw, flaw.flawNo);

/** A flaw in a list. Only one that can be located shows its address. */
export function FlawCard({ record, index, onPress, onLocate }: CardProps<FlawBean>) {
  const { factoryName, flawNo, flawLevel, flawLevelName, assetName, qxxxms, clqxDate, statusName, address } = record;
  const deadline = readDate(clqxDate, TO_THE_MINUTE)?.format(TO_THE_MINUTE) ?? clqxDate;
  return (
    <SimpleListItem
      indexSpacing={index}
      title={factoryName}
      subTitle={flawNo}
      tag={flawLevelName ? { text: flawLevelName, color: colorOfLevel(flawLevel) } : undefined}
      footer={onLocate && address}
      locateFooter={onLocate !== undefined}
      onLocate={onLocate}
      onPress={onPress}
    >
      <SimpleListItem.ContentLine value={`${assetName ?? ''}  ${qxxxms ?? ''}`} />
      <SimpleListItem.ContentLine secondary value={deadline && `处理期限：${deadline}`} extra={statusName} />
    </SimpleListItem>
  );
}
