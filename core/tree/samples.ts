/** A made-up distribution network, for the gallery and for tests. */
export interface SampleDevice {
  key: string;
  name?: string;
  isLeaf?: boolean;
  disabled?: boolean;
  children?: SampleDevice[];
}

export const few: SampleDevice[] = [
  {
    key: 'north',
    name: '城北供电所',
    children: [
      {
        key: 'room1',
        name: '一号配电房',
        children: [
          { key: 't1', name: '1号主变压器', isLeaf: true },
          { key: 't2', name: '2号主变压器（停用）', isLeaf: true, disabled: true },
          { key: 'long', name: '东湖产业园二期三号配电房十千伏进线开关柜温度传感器通讯中断告警处理记录', isLeaf: true },
        ],
      },
      { key: 'room2', name: '二号配电房（停用）', disabled: true, children: [{ key: 'c1', name: '进线柜', isLeaf: true }] },
      { key: 'nameless', children: [{ key: 'c2', isLeaf: true }] },
    ],
  },
  { key: 'south', name: '城南供电所', children: [] },
];

/** `width` nodes under each of `width` nodes and so on, `levels` deep. */
export const many = (width: number, levels: number, key = 'n'): SampleDevice[] =>
  Array.from({ length: width }, (_, index) => {
    const own = `${key}-${index + 1}`;
    return {
      key: own,
      name: `${own.slice(2)} 号设备`,
      isLeaf: levels === 1,
      children: levels > 1 ? many(width, levels - 1, own) : undefined,
    };
  });

/** Loads after a while; every other load of the node "broken" fails. */
export function createLoader() {
  let tries = 0;
  return async (key?: string): Promise<SampleDevice[]> => {
    await new Promise(resolve => setTimeout(resolve, 800));
    if (key?.endsWith('broken') && tries++ % 2 === 0) throw new Error('Network request failed');
    const under = key ? `${key}/` : '';
    return [
      { key: `${under}a`, name: '甲组' },
      { key: `${under}b`, name: '乙组' },
      { key: `${under}broken`, name: '首次加载失败' },
      { key: `${under}leaf`, name: '表计', isLeaf: true },
    ];
  };
}
