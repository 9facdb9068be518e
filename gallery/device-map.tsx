/*
 * Lists sample places that differ in which optional fields they carry, and hands the whole array
 * to the map together with the index of the tapped row. A last row marks a single point by name
 * and coordinate through openAMapMark, without using the list.
 */
import { ScrollView } from 'react-native';

import { ListItem } from '~/core/kit/ListItem';
import type { LocateItem } from '~/core/map/LocationCard';
import { openAMapMark } from '~/core/map/mapLinks';
import { useNavigate2MapNavigation } from '~/core/map/useNavigate2MapNavigation';

/**
 * Order matters, since the list index is passed on as initialIndex: tapping key '3' sends 2. That
 * place has neither status nor address, and key '2' has an address but no coordinate.
 */
const places: LocateItem[] = [
  {
    key: '1',
    title: 'QX202612260001',
    status: '待消缺',
    statusColor: '#EE4455',
    description: '恒润精密机械有限公司',
    address: '苏州市工业园区星湖街 218 号',
    coordinate: { latitude: 31.2983, longitude: 120.7312 },
  },
  { key: '2', title: 'QX202612260002', status: '待验收', description: '瑞丰纺织印染有限公司', address: '苏州市工业园区金鸡湖路 88 号' },
  { key: '3', title: '东吴新材料光伏电站', coordinate: { latitude: 31.3052, longitude: 120.6251 } },
  {
    key: '4',
    title: 'QX202612260004 名称很长很长很长很长很长的一项缺陷',
    status: '已归档',
    statusColor: '#3DB86A',
    description: '华曜电子科技有限公司第二生产基地动力车间高压配电房',
    coordinate: { latitude: 32.06, longitude: 118.8 },
  },
];

/** A list whose places open on the map, and one marked point. */
export default function MapPage() {
  const openMap = useNavigate2MapNavigation();
  return (
    <ScrollView>
      {places.map((place, index) => (
        <ListItem key={place.key} title={place.title} arrow divider onPress={() => openMap({ data: places, initialIndex: index })} />
      ))}
      <ListItem
        title="在地图中标记"
        arrow
        onPress={() => void openAMapMark({ pointName: '东吴 光伏电站', coordinate: { latitude: 31.3052, longitude: 120.6251 } })}
      />
    </ScrollView>
  );
}
