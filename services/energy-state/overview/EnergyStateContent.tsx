import { View } from 'react-native';

import { formatFigure } from '~/core/figure/formatFigure';
import { readFigure } from '~/core/figure/readFigure';
import { Divider } from '~/core/kit/Divider';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { useNavigation } from '~/core/navigation/navigation';
import { useAppShallowEqualSelector } from '~/core/store/hooks';

import { useOrgEnergy } from '../useOrgEnergy';
import { CapacityItem, DayAndMonth, Gauge, SegmentCharges } from './tiles';

/** The overview's cards; without an organisation they show "--" and lead nowhere. */
export function EnergyStateContent({ orgNo = '', orgName }: { orgNo?: string; orgName?: string }) {
  const styles = useThemedStyles(cardStyles, []);
  const { navigate } = useNavigation();
  const today = useOrgEnergy(orgNo, 'today');
  const month = useOrgEnergy(orgNo, 'thisMonth');
  const load = readFigure(useOrgEnergy(orgNo, 'latestLoad')?.value);
  const { capacity, rooms, transformers, maxLoad, factor, meanFactor } = useAppShallowEqualSelector(({ energy, resource }) => ({
    capacity: readFigure(Object.values(resource.factoryStation).find(({ subburo }) => String(subburo) === orgNo)?.capacity),
    rooms: energy.devSwitchCount[orgNo],
    transformers: energy.devTransformerCount[orgNo],
    maxLoad: energy.maxLoad[orgNo],
    factor: readFigure(energy.currentPF[orgNo]?.value),
    meanFactor: energy.avgPFThisMonth[orgNo]?.PF,
  }));
  const opener = (screen: string, more?: object) => () => void (orgNo && navigate(screen, { orgNo, ...more }));

  return (
    <View style={styles.cards}>
      <View style={[styles.card, styles.row]}>
        <CapacityItem icon={require('../img/ic_capacity.png')} title="运行容量" value={capacity} unit="kVA" />
        <CapacityItem icon={require('../img/ic_switch_board.png')} title="配电房" value={rooms} unit="个" />
        <CapacityItem icon={require('../img/ic_transformer.png')} title="变压器" value={transformers} unit="台" />
      </View>
      <View style={styles.gauges}>
        <Gauge
          title="负荷"
          icon={require('../img/ic_electric_load.png')}
          value={capacity && load !== undefined ? load / capacity : undefined}
          isPercentage
          subTitle="本月最高"
          subValue={maxLoad?.value}
          subUnit={maxLoad?.unit ?? 'kW'}
          onPress={opener('LoadAnalysis')}
          style={styles.card}
        />
        <Gauge
          title="功率因数"
          icon={require('../img/ic_pf.png')}
          value={factor && Math.min(factor, 1)}
          subTitle="本月"
          subValue={typeof meanFactor === 'number' ? formatFigure(meanFactor, { decimals: 2 }) : meanFactor}
          onPress={opener('ElectricityDailyList', { orgName })}
          style={styles.card}
        />
      </View>
      <View style={styles.card}>
        <View style={styles.row}>
          <DayAndMonth
            title="用能分析"
            icon={require('../img/ic_energy_analyze.png')}
            unit="kWh"
            day={today?.electricity}
            month={month?.electricity}
          />
          <Divider vertical />
          <DayAndMonth
            title="电费核算"
            icon={require('../img/ic_electirc_charge.png')}
            unit="元"
            day={today?.bill}
            month={month?.bill}
            onPress={opener('ElectricBillAnalysis')}
          />
        </View>
        <Divider />
        <View style={styles.row}>
          <SegmentCharges title="今日电度电费构成" segments={today?.segments} onPress={opener('ElectricBillDailyList', { orgName })} />
          <Divider vertical />
          <SegmentCharges title="本月电度电费构成" segments={month?.segments} onPress={opener('ElectricSegmentAnalysis')} />
        </View>
      </View>
    </View>
  );
}

const cardStyles = styleFactory(theme => ({
  cards: { gap: 15, paddingHorizontal: 15, paddingBottom: 15 },
  card: { borderRadius: theme.radius_lg, backgroundColor: theme.fill_base, boxShadow: `0 2px 8px ${theme.brand_primary}26` },
  row: { flexDirection: 'row' },
  gauges: { flexDirection: 'row', gap: 15 },
}));
