/*
 * Offers a row for each kind of date request and prints what was picked. A tap passes the row's
 * request to the picker, and the answer is stored under the row's name.
 */
import dayjs from 'dayjs';
import { useState } from 'react';
import { ScrollView } from 'react-native';

import { usePickDate, type PickDateRequest } from '~/core/date/PickDateTimeProvider';
import { ListItem } from '~/core/kit/ListItem';

/**
 * Taken once when the module loads, so limits built on it do not move while the app runs.
 */
const now = dayjs();
/**
 * The fourth and the last case leave out `type`. The last has equal limits.
 */
const cases: Record<string, PickDateRequest> = {
  年份: { type: 'year' },
  '月份，不晚于本月': { type: 'month', max: now },
  日期: { type: 'date', value: dayjs('2024-01-31') },
  '日期，2024-02-10 至 2024-03-05': { min: dayjs('2024-02-10'), max: dayjs('2024-03-05'), value: dayjs('2024-02-20') },
  日期时间: { type: 'datetime' },
  '日期时间，含秒': { type: 'datetime', withSeconds: true, value: dayjs('2024-03-01 08:05:09') },
  时间: { type: 'time' },
  '时间，含秒，不早于现在': { type: 'time', withSeconds: true, min: now },
  只有一天: { min: now, max: now },
};

export default function Dates() {
  const pickDate = usePickDate();
  // A row without an answer has no entry; a new pick replaces the old one.
  const [picked, setPicked] = useState<Record<string, string>>({});
  return (
    <ScrollView>
      {Object.entries(cases).map(([name, request]) => (
        <ListItem
          key={name}
          title={name}
          extra={picked[name]}
          arrow
          divider
          onPress={() =>
            pickDate({ ...request, onPicked: value => setPicked(known => ({ ...known, [name]: value.format('YYYY-MM-DD HH:mm:ss') })) })
          }
        />
      ))}
    </ScrollView>
  );
}
