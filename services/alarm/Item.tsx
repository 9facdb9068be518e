/*
 * Draws one alarm as a list row, with its level as an image tag, its value and return state as the
 * subtitle, and its organisation and time in the footer. Records of the micro-API go through
 * `itemPropsOf` first, which renames their fields and turns a `Date` into milliseconds. Props that
 * a caller adds are spread last, so a given `title` or `footer` wins over the computed one.
 */
import { SimpleListItem, type SimpleListItemProps } from '~/core/kit/SimpleListItem';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { AlarmEventLevelConfigs } from '~/new-app/features/alarm/levels';

import { formatEventTime, type ListedAlarm } from './legacyAlarm';

interface ItemProps extends SimpleListItemProps, Pick<ListedAlarm, 'eventDesc' | 'eventLevel' | 'eventLevelName' | 'isReturn'> {
  /** Milliseconds, or a text to show as it is. */
  t?: number | string | null;
  subBuroName?: string | null;
  eventValue?: string | number | null;
}

/** An alarm in any of the legacy lists. */
export function Item({ eventDesc, t, subBuroName, eventLevel, eventLevelName, eventValue, isReturn, ...props }: ItemProps) {
  // Without a level, or with one that the table lacks, the row has no tag.
  const level = eventLevel == null ? undefined : AlarmEventLevelConfigs[eventLevel];
  // A value of 0 still shows, as `报警值：0`; null and undefined leave `false`, which the filter
  // drops.
  const facts = [eventValue != null && `报警值：${eventValue}`, `是否复归：${isReturn ? '是' : '否'}`];
  return (
    <SimpleListItem
      title={eventDesc}
      subTitle={facts.filter(Boolean).join('   ')}
      tag={
        level && (
          <SimpleListItem.ImageTag image={level.iconSource} text={eventLevelName} textStyle={[styles.level, { color: level.color }]} />
        )
      }
      footer={subBuroName}
      footerExtra={typeof t === 'number' ? formatEventTime(t) : t}
      {...props}
    />
  );
}

/** What an `Item` shows of a record of the micro-API. */
export const itemPropsOf = ({ eventDesc, eventLevel, eventLevelName, isReturn, orgName, alarmValue, alarmTime }: ListedAlarm) => ({
  eventDesc,
  eventLevel,
  eventLevelName,
  isReturn,
  subBuroName: orgName,
  eventValue: alarmValue,
  t: alarmTime instanceof Date ? alarmTime.getTime() : alarmTime,
});

const styles = StyleSheet.create({ level: { marginTop: 2, fontSize: 12 } });
