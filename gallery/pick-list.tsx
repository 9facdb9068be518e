/*
 * Opens the list picker with different kinds of data: fixed, preselected, filtered, malformed,
 * empty, loaded in pages and failing. A tap passes one entry of `lists` to the picker; `onFinish`
 * writes the names beside that row and raises a counter shared by all rows.
 */
import { useState } from 'react';
import { ScrollView } from 'react-native';

import { ListItem } from '~/core/kit/ListItem';
import { usePickList, type PickListOptions } from '~/core/pick/usePickList';

interface Room {
  id: number;
  name: string;
}
/**
 * Ids count from `from`, names from one more: `rooms(20, 40)` gives ids 40 to 59, named 41 to 60.
 */
const rooms = (count: number, from = 0): Room[] =>
  Array.from({ length: count }, (_, at) => ({ id: from + at, name: `${from + at + 1} 号配电房` }));
const long = '一号配电房低压进线柜断路器本体温度过高需要立即停电处理，处理之后请联系值班人员复核并填写消缺记录';
const weather = ['晴', '多云', '小雨'];
/**
 * Runs `value` after 800 ms; an error thrown in it becomes a rejected promise.
 */
const later = <T,>(value: () => T) => new Promise(done => setTimeout(done, 800)).then(value);
let failures = 0;

const lists: Record<string, PickListOptions<unknown>> = {
  单选: { data: rooms(8), title: '配电房' },
  '单选，已有选择': { data: rooms(300), selected: ['150'] },
  多选: { data: rooms(1000), multiple: true, selected: [2, 4], title: '选择多个配电房' },
  '从第 60 项开始': { data: rooms(100), initial: 59 },
  可直接填写: {
    data: weather,
    filterEnabled: true,
    filterPlaceholder: '输入实际天气状况',
    // Puts the typed text first so that it can be picked itself: 雨 gives 雨 and 小雨. Empty input
    // gives the whole list.
    filter: text => (text ? [text, ...weather.filter(one => one.includes(text))] : weather),
  },
  长文本: { data: [long, `${long}${long}`, '短', undefined, null, 0, { name: '缺字段' }] },
  没有选项: { data: [] },
  继续加载: { data: rooms(20), getData: count => later(() => (count < 60 ? rooms(20, count) : [])) },
  打开后加载: { data: [], getData: count => later(() => (count ? [] : rooms(5))) },
  '加载失败，再试成功': {
    data: rooms(20),
    // `count` serves as the next first id, so the new rows follow on from the 20 given at the
    // start. From 40 on an empty page comes back.
    getData: count =>
      later(() => {
        failures += 1;
        // Odd calls fail and even ones succeed. The counter lives in the module, so it goes on
        // when the list is opened again.
        if (failures % 2) throw new Error('Network request failed');
        return rooms(count < 40 ? 20 : 0, count);
      }),
  },
};

export default function PickLists() {
  const pick = usePickList();
  const [picked, setPicked] = useState<Record<string, string>>({});
  const [finished, setFinished] = useState(0);
  return (
    <ScrollView>
      {Object.entries(lists).map(([name, options]) => (
        <ListItem
          key={name}
          title={name}
          extra={picked[name]}
          arrow
          divider
          onPress={() =>
            pick({
              ...options,
              onFinish: items => {
                setFinished(count => count + 1);
                // Items may be rooms, strings, numbers or null. Without a name the item itself is
                // printed, so 0 shows as 0 and null as null.
                setPicked(known => ({ ...known, [name]: items.map(item => (item as Room | null)?.name ?? String(item)).join('、') }));
              },
            })
          }
        />
      ))}
      <ListItem title="完成次数" extra={String(finished)} />
    </ScrollView>
  );
}
