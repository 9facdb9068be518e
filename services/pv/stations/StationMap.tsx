import { useRef, useState } from 'react';
import { View } from 'react-native';

import { AnalysisHud } from '~/core/analysis/AnalysisView';
import { useAnalysis } from '~/core/analysis/useAnalysis';
import { normalizeCoordinate } from '~/core/device/coordinate';
import { notifyError } from '~/core/kit/errorNotice';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { MapView } from '~/core/map/MapView';

import { getStations } from '../endpoints';
import { StationSearchRow } from './StationSearchRow';

const ALL = { start: -1, limit: -1 };

export function StationMap() {
  const typed = useRef('');
  const [name, setName] = useState('');
  const stations = useAnalysis(getStations, { ...ALL, name }, { keepsResult: true, onError: notifyError });
  const places = stations.data?.map(station => ({ name: station.name, location: normalizeCoordinate(station) }));
  const search = () => (typed.current === name ? stations.retry() : setName(typed.current));
  return (
    <View style={styles.fill}>
      <StationSearchRow onChangeText={text => (typed.current = text)} onSearch={search} button="搜索" onButtonPress={search} />
      <MapView places={places} center={places?.[0]?.location} style={styles.fill} />
      <AnalysisHud of={[stations]} />
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
