import type { Dayjs } from 'dayjs';
import { useEffect, useMemo } from 'react';
import { ActivityIndicator, Image, Text, View, type ImageSourcePropType } from 'react-native';

import { AnalysisEmpty } from '~/core/analysis/AnalysisView';
import { formatFigure } from '~/core/figure/formatFigure';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { TouchableView } from '~/core/kit/TouchableView';
import { useNavigation } from '~/core/navigation/navigation';
import { useAppDispatch, useAppSelector } from '~/core/store/hooks';

import { monthDigits, ONE_DECIMAL, TEN_THOUSAND } from '../figures/units';
import { useNodeFigures, type NodeProps } from '../figures/useNodeFigures';
import { loadSDUserInfo, SDAuthorizeSelector, SDOrgSelector } from '../slice';
import { countSigned } from '../state/orgTree';
import { getHomeFigures } from './endpoints';
import declared from './img/ic_data_0.png';
import settled from './img/ic_data_1.png';
import deviation from './img/ic_data_2.png';
import discount from './img/ic_data_3.png';
import signed from './img/ic_data_signed_company.png';

const FIGURES = [
  { field: 'sbdl', divisor: TEN_THOUSAND, title: '申报电量', unit: '万千瓦时', picture: declared },
  { field: 'ydl', divisor: TEN_THOUSAND, title: '结算电量', unit: '万千瓦时', picture: settled },
  { field: 'pcdl', divisor: TEN_THOUSAND, title: '偏差电量', unit: '万千瓦时', picture: deviation },
  { field: 'yhzyhdf', divisor: 1, title: '优惠电费', unit: '元', picture: discount },
] as const;

interface TileProps {
  title: string;
  unit: string;
  picture: ImageSourcePropType;
  value: string | number;
  loading: boolean;
}

function Tile({ title, unit, picture, value, loading }: TileProps) {
  const styles = useThemedStyles(tileStyles, []);
  const { navigate } = useNavigation();
  return (
    <TouchableView role="button" onPress={() => navigate('ElecDashboard')} style={styles.tile}>
      <Image source={picture} style={styles.picture} />
      <View style={styles.texts}>
        <Text style={styles.title}>{title}</Text>
        <View style={styles.figure}>
          {loading ? <ActivityIndicator size={14} /> : <Text style={styles.value}>{value}</Text>}
          <Text style={styles.unit}>{unit}</Text>
        </View>
      </View>
    </TouchableView>
  );
}

/** The key figures of a node in a month; each leads to the dashboard. */
export function ElecDisplay({ month, ...props }: NodeProps & { month: Dayjs }) {
  const styles = useThemedStyles(tileStyles, []);
  const dispatch = useAppDispatch();
  useEffect(() => void dispatch(loadSDUserInfo()), [dispatch]);

  const { type: role } = useAppSelector(SDAuthorizeSelector.authorize);
  const tree = useAppSelector(SDOrgSelector.sdOrg);
  const count = useMemo(() => countSigned(tree), [tree]);
  const figures = useNodeFigures(getHomeFigures, props, ({ id, type }) => ({ id, type, statisticYm: monthDigits(month) }));
  const showsCount = (role === 'staff' || role === 'salesman') && !props.treeLoad.failed;

  return (
    <View style={styles.tiles}>
      {showsCount && <Tile title="签约企业" unit="家" picture={signed} value={count} loading={!tree.loaded} />}
      {figures.failed ? (
        <AnalysisEmpty analysis={figures} style={styles.failed} />
      ) : (
        FIGURES.map(({ field, divisor, ...tile }) => (
          <Tile
            {...tile}
            key={field}
            value={formatFigure(figures.data?.[field], { ...ONE_DECIMAL, divisor })}
            loading={figures.loading && !figures.data}
          />
        ))
      )}
    </View>
  );
}

const tileStyles = styleFactory(theme => ({
  tiles: { flexDirection: 'row', flexWrap: 'wrap', paddingBottom: theme.v_spacing_sm },
  failed: { width: '100%', minHeight: 120 },
  tile: { width: '50%', flexDirection: 'row', alignItems: 'center', paddingStart: theme.h_spacing_lg, paddingVertical: theme.v_spacing_sm },
  picture: { width: 36, height: 36, marginEnd: theme.h_spacing_sm },
  texts: { flex: 1 },
  title: { fontSize: theme.font_size_caption_sm, color: theme.color_text_caption },
  figure: { minHeight: 26, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: 4 },
  value: { fontSize: 18, fontWeight: 'bold', color: theme.color_text_base },
  unit: { fontSize: theme.font_size_icontext, color: theme.color_text_secondary },
}));
