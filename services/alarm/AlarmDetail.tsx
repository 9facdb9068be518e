/*
 * Shows one legacy alarm as a read-only form, with a button to confirm it and, for users with the
 * repair permission, two that open a repair order or a fault record. The alarm is handed over by
 * the navigation; the names of its organisation and the data of its station are looked up in the
 * store. A press only dispatches the confirmation: the status that the slice keeps under the
 * alarm's `soeId` then drives the spinner, the toast and the button.
 */
import { useEffect } from 'react';
import { ScrollView, View } from 'react-native';

import { FormRows, type Row } from '~/core/fields/FormRows';
import { Form } from '~/core/form/Form';
import { useScreenForm } from '~/core/form/useScreenForm';
import { Button } from '~/core/kit/Button';
import { Loading, PureHud } from '~/core/kit/Hud';
import { Messager } from '~/core/kit/Messager';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { useTheme } from '~/core/kit/ThemeProvider';
import { AuthSelector } from '~/core/login/auth';
import { useNavigation } from '~/core/navigation/navigation';
import { withHandedParams } from '~/core/navigation/withHandedParams';
import { useHasPermission } from '~/core/people/permissions';
import { useDictCodeWithValue } from '~/core/pick/dictCodes';
import { useAppDispatch, useAppSelector } from '~/core/store/hooks';
import { loadFactoryInfo, type Station } from '~/core/store/resource/stations';
import { useChangeEffect, useIsShown } from '~/core/tools/reactHooks';
import { getServiceModule } from '~/services/registry/registry';

import { AlarmActions } from './AlarmActions';
import { formatEventTime, type LegacyAlarm } from './legacyAlarm';
import { selectConfirmStatus } from './slice';

/**
 * Shared by the lookup of the level and by its row, which must read the same dictionary.
 */
const LEVELS = 'EventLevel';

/**
 * Builds the values that `rows` refers to by key. `subBuro` is made a text before the strict
 * comparison with `orgNo`; without a match the organisation stays undefined.
 */
function useValues(alarm: LegacyAlarm) {
  const { t, devName, measureName, eventDesc, eventValue, eventLevel, isReturn, subBuro } = alarm;
  const orgName = useAppSelector(state => AuthSelector.subOrgs(state)?.find(({ orgNo }) => orgNo === String(subBuro))?.orgName);
  const [level] = useDictCodeWithValue(LEVELS, eventLevel);
  return { time: formatEventTime(t), devName, measureName, eventDesc, eventValue, level, orgName, returned: isReturn ? '是' : '否' };
}

const rows: Row<ReturnType<typeof useValues>>[] = [
  { label: '时间', name: 'time', control: 'value' },
  { label: '报警设备', name: 'devName', control: 'value' },
  { label: '信号名称', name: 'measureName', control: 'value' },
  { label: '报警描述', name: 'eventDesc', control: 'value' },
  { label: '报警值', name: 'eventValue', control: 'value' },
  { label: '报警等级', name: 'level', control: 'code', codeType: LEVELS, disabled: true },
  { label: '用电单位', name: 'orgName', control: 'value' },
  { label: '是否复归', name: 'returned', control: 'value' },
];

/** The customer's factory station, which is asked for if the store lacks it. */
function useUnit(orgNo: string) {
  const dispatch = useAppDispatch();
  // Searched by `subburo`, not by the key of the record, and compared as texts.
  const unit = useAppSelector(({ resource }) => Object.values(resource.factoryStation).find(station => String(station?.subburo) === orgNo));
  // An alarm without `subBuro` gives an empty `orgNo`, for which nothing is asked. A load that
  // brings no station leaves this true, so the effect doesn't ask in a loop.
  const isMissing = !!orgNo && !unit;
  useEffect(() => {
    if (isMissing) void dispatch(loadFactoryInfo(orgNo));
  }, [dispatch, orgNo, isMissing]);
  return unit;
}

/** What a repair order or a fault record starts with. */
const repairPrefill = ({ soeId, eventDesc }: LegacyAlarm, unit?: Station) => ({
  relaEventId: soeId,
  businesssource: '20',
  businesssourceName: '故障报警',
  factoryId: unit?.id,
  factoryName: unit?.name,
  address: unit?.address,
  contactname: unit?.contactname,
  // The services spell it both ways.
  telephone: unit?.contactPhone ?? unit?.contactphone,
  faultphenomenon: eventDesc,
});

function Detail({ alarm }: { alarm: LegacyAlarm }) {
  const theme = useTheme();
  const dispatch = useAppDispatch();
  const { navigate } = useNavigation();
  const form = useScreenForm({ initialValues: useValues(alarm), keeps: false });
  const unit = useUnit(String(alarm.subBuro ?? ''));
  const mayRepair = useHasPermission(getServiceModule('Repair').permission);

  const status = useAppSelector(state => selectConfirmStatus(state, alarm.soeId));
  // Dispatching tells nothing of the outcome, so the success toast waits for the status.
  useChangeEffect(() => {
    if (status === 'confirmed') Messager.info('确认成功');
  }, [status]);
  // The handed alarm may date from before the confirmation, so the status counts as well as its
  // own flag.
  const isConfirmed = status === 'confirmed' || !!alarm.isProcessed;

  const isShown = useIsShown();
  // Worded when the failure arrives, not at the press: a user who has gone back reads, for
  // instance, `告警 1号主变 油温 确认失败`, since the alarm is no longer in view.
  const failure = () => (isShown.current ? '确认失败' : `告警 ${alarm.devName ?? ''} ${alarm.measureName ?? ''} 确认失败`);
  // Until the station is loaded, the factory, address and contact fields go out undefined.
  const start = (screen: string) => navigate(screen, { detail: repairPrefill(alarm, unit) });
  const button = { size: 'small', style: styles.button } as const;
  return (
    <Form form={form}>
      <ScrollView>
        <FormRows title="报警信息" rows={rows} />
        <View style={styles.buttons}>
          <Button
            {...button}
            title={isConfirmed ? '已确认' : '报警确认'}
            disabled={isConfirmed}
            onPress={() => dispatch(AlarmActions.confirmAlarm(alarm.soeId, failure))}
          />
          {mayRepair && <Button {...button} title="故障抢修" color={theme.brand_important} onPress={() => start('RepairTask')} />}
          {mayRepair && <Button {...button} title="故障记录" onPress={() => start('DebugRecord')} />}
        </View>
      </ScrollView>
      <PureHud visible={status === 'pending'}>
        <Loading large />
      </PureHud>
    </Form>
  );
}

/**
 * Screens open this with `navigate('AlarmDetail', { alarm })`; the wrapper turns that parameter
 * into the prop of `Detail`.
 */
export const AlarmDetail = withHandedParams(Detail);

const styles = StyleSheet.create({ buttons: { flexDirection: 'row', gap: 12, padding: 15 }, button: { flex: 1 } });
