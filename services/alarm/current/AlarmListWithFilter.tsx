import { useFocusEffect, useNavigation as useScreen } from 'expo-router';
import type { BottomTabNavigationProp } from 'expo-router/js-tabs';
import type { ParamListBase } from 'expo-router/react-navigation';
import { useCallback, useEffect, useLayoutEffect, useRef, useState, type ReactNode, type Ref } from 'react';
import { Text, View } from 'react-native';

import { confirm } from '~/core/device/confirm';
import { useSceneChange } from '~/core/device/secondTap';
import { notifyPromise } from '~/core/kit/errorNotice';
import { HeaderAction } from '~/core/kit/HeaderAction';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { TouchableView } from '~/core/kit/TouchableView';
import { useNavigation, useResumeEffect } from '~/core/navigation/navigation';
import { afterWrite } from '~/core/state/afterWrite';
import { useOneAtATime } from '~/core/state/useOneAtATime';
import { useAppDispatch } from '~/core/store/hooks';
import { useRouteFilter, type AlarmFilterState, type NormalizedFilter } from '~/new-app/features/alarm/alarmFilterState';
import { assertSeen } from '~/new-app/features/alarm/useSeen';

import { AlarmActions } from '../AlarmActions';
import { areAlarmsLoading, reloadAlarms } from '../reloadAlarms';
import { AlarmFilter } from './AlarmFilter';
import type { AlarmsOnShow } from './AlarmList';
import { summaryOf } from './filterChoices';

/** Who comes back from an alarm that he has just confirmed still finds it in its place. */
const reloadOldAlarms = () => {
  if (!areAlarmsLoading()) reloadAlarms(60_000);
};

interface Props {
  /** The filter may name more than one organisation. */
  severalOrgs?: boolean;
  /** Confirms the alarms of the last month, whatever the filter. */
  confirmAll: () => Promise<unknown>;
  children: (filter: NormalizedFilter, list: Ref<AlarmsOnShow>) => ReactNode;
}

/** The tab around a list of current alarms. The filter is a parameter of the route, so that other screens can set it. */
export function AlarmListWithFilter({ severalOrgs = false, confirmAll, children }: Props) {
  const screen = useScreen<BottomTabNavigationProp<ParamListBase>>();
  const dispatch = useAppDispatch();
  const { setParams } = useNavigation();
  const filter = useRouteFilter();
  const [isOpen, setIsOpen] = useState(false);
  // The modal would stay above whatever screen a push or the browser leads to.
  useFocusEffect(useCallback(() => () => setIsOpen(false), []));
  useResumeEffect(reloadOldAlarms);
  useEffect(() => screen.addListener('tabPress', () => reloadAlarms()), [screen]);

  const list = useRef<AlarmsOnShow>(null);
  const [askToConfirm, isConfirming] = useOneAtATime(async () => {
    const { current: shown } = list;
    if (!shown) return;
    const seen = shown.seen.current;
    if (!(await confirm({ title: '一键确认', message: '是否确认近一月内所有告警', yes: '确认' }))) return;
    const confirmSeen = async () => {
      assertSeen(await shown.reread(), seen);
      await confirmAll();
    };
    await notifyPromise(
      afterWrite(confirmSeen(), () => dispatch(AlarmActions.queryAlarms())),
      '告警确认',
    );
  });
  useLayoutEffect(() => {
    screen.setOptions({
      headerRight: () => (
        <View style={styles.buttons}>
          <HeaderAction title="确认" disabled={isConfirming} onPress={() => void askToConfirm()} />
          <HeaderAction title="过滤" onPress={() => setIsOpen(was => !was)} />
        </View>
      ),
    });
  }, [screen, askToConfirm, isConfirming]);

  const apply = (state: AlarmFilterState) => {
    setParams({ filter: { state } });
    setIsOpen(false);
  };
  const summary = summaryOf(filter);
  // Without the bar, alarms lie where it was.
  useSceneChange(summary);
  return (
    <View style={styles.page}>
      {summary ? (
        <View style={styles.bar}>
          <TouchableView role="button" feedback="opacity" style={styles.summary} onPress={() => setIsOpen(true)}>
            <Text numberOfLines={1} style={styles.summaryText}>
              {summary}
            </Text>
          </TouchableView>
          <TouchableView role="button" aria-label="清除过滤" feedback="opacity" style={styles.clear} onPress={() => apply({})}>
            <LegacyIonicons name="ios-close" size={26} color="#333333" />
          </TouchableView>
        </View>
      ) : null}
      {/* Another filter begins at the top. */}
      <View key={summary} style={styles.page}>
        {children(filter, list)}
      </View>
      <AlarmFilter visible={isOpen} filter={filter} severalOrgs={severalOrgs} onApply={apply} onClose={() => setIsOpen(false)} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  buttons: { flexDirection: 'row' },
  bar: { flexDirection: 'row', height: 36, backgroundColor: '#F6E16A' },
  summary: { flex: 1, justifyContent: 'center', paddingStart: 12 },
  summaryText: { fontSize: 14, color: '#333333' },
  clear: { width: 40, alignItems: 'center', justifyContent: 'center' },
});
