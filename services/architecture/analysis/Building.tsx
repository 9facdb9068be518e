import { skipToken } from '@tanstack/react-query';
import { useState } from 'react';
import { Text, View } from 'react-native';

import { AnalysisChart } from '~/core/analysis/AnalysisChart';
import { useAnalysis } from '~/core/analysis/useAnalysis';
import { barOption } from '~/core/chart/plotOption';
import { daytypeAndTime } from '~/core/energy/commonDateTypeConfig';
import { darkText } from '~/core/kit/colors';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { withAuthCheck } from '~/core/people/withAuthCheck';
import { usePeriod } from '~/core/period/usePeriod';
import { ListPicker } from '~/core/pick/ListPicker';
import { useLoadedChoice } from '~/core/pick/useListChoice';

import { rankingPlot } from '../charts';
import { layout } from '../layout';
import { getBuildings, getFloors } from '../pickers/endpoints';
import { FactoryPicker } from '../pickers/FactoryPicker';
import { useFactory } from '../pickers/useFactory';
import { CompositionPage } from './CompositionPage';
import { getBuildingShares, getFloorRanking, type FloorRanking } from './endpoints';

/** One reply holds the rankings of all three. */
const TARGET_TYPES = [
  { key: '1', name: '用电量', unit: 'kWh' },
  { key: '2', name: '单位面积能耗', unit: 'kWh/㎡' },
  { key: '3', name: '人均能耗', unit: 'kWh/人' },
] as const;
type TargetType = (typeof TARGET_TYPES)[number];

const rankingOption = (ranking: FloorRanking, { key, name, unit }: TargetType) =>
  barOption(rankingPlot(name, unit, ranking[`cats${key}`], ranking[`datas${key}`]));

function BuildingAnalysis() {
  const [unit, , units] = useFactory();
  const building = useLoadedChoice(getBuildings, unit ? { sbid: unit.id } : skipToken);
  const floor = useLoadedChoice(getFloors, building.value ? { sbid: building.value.id } : skipToken);
  const [target, setTarget] = useState<TargetType>(TARGET_TYPES[0]);
  const period = usePeriod();

  const about = (place?: { id: string }) => (place ? { sbid: place.id, ...daytypeAndTime(period) } : skipToken);
  const shares = useAnalysis(getBuildingShares, about(building.value), { waitsFor: [units, building] });
  const ranking = useAnalysis(getFloorRanking, about(floor.value), { waitsFor: [units, building, floor] });
  return (
    <CompositionPage
      word="分户"
      period={period}
      shares={shares}
      bar={
        <>
          <FactoryPicker style={layout.fill} />
          <ListPicker {...building} word="幢" numberOfLines={1} style={styles.building} />
        </>
      }
    >
      <View style={[layout.row, styles.controls]}>
        <Text style={styles.label}>楼层</Text>
        <ListPicker {...floor} word="层" numberOfLines={1} style={styles.floor} />
        <Text style={styles.label}>指标</Text>
        <ListPicker<TargetType> items={TARGET_TYPES} value={target} onValueChange={setTarget} style={styles.target} />
      </View>
      <AnalysisChart analysis={ranking} draw={rankingOption} given={target} height={200} />
    </CompositionPage>
  );
}

export const Building = withAuthCheck(BuildingAnalysis, 'architectureBuilding');

const styles = StyleSheet.create({
  building: { width: 130 },
  controls: { justifyContent: 'flex-end' },
  label: { fontSize: 13, color: darkText },
  floor: { width: 90, flexShrink: 1 },
  target: { width: 136 },
});
