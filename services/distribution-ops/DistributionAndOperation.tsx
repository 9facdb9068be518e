import { Stack } from 'expo-router';
import { Animated, Image, ScrollView, Text } from 'react-native';

import { accent } from '~/core/kit/colors';
import { CustomRefreshControl } from '~/core/kit/CustomRefreshControl';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { TouchableView } from '~/core/kit/TouchableView';
import { useNavigation } from '~/core/navigation/navigation';
import { OrgType } from '~/core/people/records';
import { selectSubBuroType, useOrg } from '~/core/people/useOrg';
import { useAppSelector } from '~/core/store/hooks';
import { useConstant } from '~/core/tools/reactHooks';

import { Block, Item, ItemRow } from './Block';
import type { Figures } from './endpoints';
import pickerIcon from './img/ic_picker.png';
import { OwnServices } from './OwnServices';
import { quantityOf } from './quantityOf';
import { TaskItem } from './TaskItem';
import { TransformerTabs } from './TransformerTabs';
import { useHomeRecord } from './useHomeRecord';

const CURRENT = '#046DFC';

const alarmLevels = [
  { label: '严重', field: 'alarm3num', eventLevel: 3, color: '#FF2727' },
  { label: '普通', field: 'alarm2num', eventLevel: 2, color: '#F57618' },
  { label: '轻微', field: 'alarm1num', eventLevel: 1, color: '#E6AD00' },
] as const;

const orderKinds = [
  { title: '巡视', prefix: 'xs', color: accent, service: 'PatrolStatistics' },
  { title: '缺陷', prefix: 'quex', color: '#E75F5F', service: 'FlawStatistics' },
  { title: '抢修', prefix: 'qiax', color: '#E5AD00', service: 'RepairStatistics' },
] as const;

/** The home of distribution O&M: one unit's size, load, alarms and work orders. */
export function DistributionAndOperation() {
  const styles = useThemedStyles(homeStyles, []);
  const { navigate } = useNavigation();
  const [org, pickOrg] = useOrg();
  const ownType = useAppSelector(selectSubBuroType);
  const isCustomer = (org ? org.orgType : ownType) === OrgType.consumer;
  const { record, loading, refresh } = useHomeRecord(org);
  const figures: Figures = record ?? {};
  const scrolled = useConstant(() => new Animated.Value(0));

  const pick = () => void pickOrg();
  const openAlarms = (eventLevel: number) =>
    navigate('alarm', { filter: { state: { eventLevel, ...(isCustomer && org && { org: { id: org.orgNo, name: org.orgName } }) } } });

  // It appears as the unit's row scrolls away.
  const headerRight = () => (
    <Animated.View style={{ opacity: scrolled.interpolate({ inputRange: [0, 60], outputRange: [0, 1], extrapolate: 'clamp' }) }}>
      <TouchableView role="button" aria-label="选择单位" feedback="opacity" onPress={pick} style={styles.button}>
        <Image source={pickerIcon} />
      </TouchableView>
    </Animated.View>
  );

  return (
    <>
      <Stack.Screen options={{ title: '配电运维', headerShadowVisible: false, headerRight }} />
      <ScrollView
        scrollEventThrottle={16}
        // A browser tells of a scroll's end late; if the page is covered by then, it has neither height nor offset.
        onScroll={({ nativeEvent }) => nativeEvent.layoutMeasurement.height > 0 && scrolled.setValue(nativeEvent.contentOffset.y)}
        refreshControl={<CustomRefreshControl refreshing={loading} onRefresh={refresh} />}
        contentContainerStyle={styles.content}
      >
        <TouchableView role="button" feedback="none" onPress={pick} style={styles.unit}>
          <Text numberOfLines={1} style={styles.name}>
            {org?.orgName ?? '请选择单位'}
          </Text>
          <Image source={pickerIcon} />
        </TouchableView>
        <OwnServices />
        <Block>
          <ItemRow>
            {!isCustomer && <Item label="用户" value={figures.usernum} unit="（个）" />}
            <Item label="配电房" value={figures.pdfnum} unit="（个）" />
            <Item label="运行容量" value={figures.yxrl} unit="（kVA）" />
            <Item label="变压器" value={figures.byqnum} unit="（个）" />
          </ItemRow>
        </Block>
        {isCustomer && !!record?.byqinfos.length && (
          <Block>
            <TransformerTabs key={record.byqinfos.length} transformers={record.byqinfos} />
          </Block>
        )}
        <Block title="电量及负荷">
          <ItemRow>
            <Item label="累计电量" {...quantityOf(figures.totalele2)} />
            <Item label="本月电量" {...quantityOf(figures.curmonthele2)} color={CURRENT} />
            <Item label="上月电量" {...quantityOf(figures.lastmonthele2)} />
          </ItemRow>
          <ItemRow>
            <Item label="当前负荷" value={figures.curfh} unit="（kW）" color={CURRENT} />
            <Item label="上月最高负荷" value={figures.lastmonthmaxfh} unit="（kW）" />
            <Item label="本月最高负荷" value={figures.curmonthmaxfh} unit="（kW）" />
            <Item label="负载率" value={figures.curfhl} unit="（%）" color="#E76060" />
          </ItemRow>
        </Block>
        <Block title="报警">
          <ItemRow>
            {alarmLevels.map(({ field, eventLevel, ...look }) => (
              <Item key={field} {...look} value={figures[field]} onPress={() => openAlarms(eventLevel)} />
            ))}
          </ItemRow>
        </Block>
        {!isCustomer && (
          <Block title="工单">
            <ItemRow>
              {orderKinds.map(({ prefix, ...kind }) => (
                <TaskItem key={prefix} {...kind} unhandled={figures[`${prefix}wclnum`]} handled={figures[`${prefix}yclnum`]} />
              ))}
            </ItemRow>
          </Block>
        )}
      </ScrollView>
    </>
  );
}

const homeStyles = styleFactory(theme => ({
  content: { paddingBottom: theme.v_spacing_xl },
  button: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  unit: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: theme.h_spacing_sm,
    height: 44,
    paddingHorizontal: theme.h_spacing_lg,
    backgroundColor: theme.color_navigation_header,
  },
  name: { flexShrink: 1, fontSize: theme.font_size_heading, color: theme.color_text_base_inverse },
}));
