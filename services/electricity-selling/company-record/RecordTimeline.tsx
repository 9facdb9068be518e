import { ScrollView, View } from 'react-native';

import { call } from '~/core/api/call';
import { confirm } from '~/core/device/confirm';
import { notifyPromise } from '~/core/kit/errorNotice';
import { Steps } from '~/core/kit/Steps';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { useNavigation } from '~/core/navigation/navigation';
import { useUntilLeft } from '~/core/navigation/useUntilLeft';
import { afterWrite } from '~/core/state/afterWrite';
import { useOneAtATime } from '~/core/state/useOneAtATime';

import { ActionBar } from './ActionBar';
import { ComRecordStatus, RecordTransformEnabled } from './ComRecordStatus';
import { RecordSaveType, saveRecord, type RecordBaseInfo } from './endpoints';

/** What has happened to a record, above the steps that can follow. */
export function RecordTimeline({ record, onSigningStarted }: { record: RecordBaseInfo; onSigningStarted: () => Promise<unknown> }) {
  const styles = useThemedStyles(timelineStyles, []);
  const { navigate } = useNavigation();
  const { uuid, companyNo, companyName, sqrNo, sqrName, recordStatus } = record;
  const history = record.flowMessageList ?? [];

  const untilLeft = useUntilLeft();
  const [startSigning, isStarting] = useOneAtATime(async () => {
    if (!(await confirm({ title: '提醒', message: '是否确认开始签约？', yes: '确定' }))) return;
    const start = afterWrite(call(saveRecord, { saveType: RecordSaveType.startSigning, uuid }), onSigningStarted);
    await notifyPromise(untilLeft(start, `${companyName ?? ''} 开启签约失败`), '开启签约');
  });

  const isRecording = recordStatus === ComRecordStatus.recording;
  const applyAt = (route: string, more?: object) => () =>
    navigate(route, { mode: 'apply', values: { recordUuid: uuid, companyNo, companyName, ...more } });
  // prettier-ignore
  const actions = [
    { title: '备案', enabled: recordStatus === ComRecordStatus.none, onPress: () => navigate('ComRecordApply', { applyRecord: record }) },
    { title: '备案转移', enabled: isRecording, hidden: !RecordTransformEnabled, onPress: applyAt('ComRecordTransfer', { beforeSqrNo: sqrNo, beforeSqrName: sqrName }) },
    { title: '延期申请', enabled: isRecording, onPress: applyAt('ComRecordDelay') },
    { title: '开始签约', enabled: isRecording && Boolean(record.contractBaseInfoList?.length) && !isStarting, onPress: startSigning },
  ];
  return (
    <>
      <ScrollView style={styles.page} contentContainerStyle={styles.steps}>
        <Steps current={history.length} renderStatus={() => <View style={styles.dot} />}>
          {history.map(({ uuid: key, nextNodeStatusName, operatorName, operateTime }, at) => (
            <Steps.Item key={key ?? at} title={nextNodeStatusName} description={`${operatorName ?? ''}  ${operateTime ?? ''}`} />
          ))}
        </Steps>
      </ScrollView>
      <ActionBar actions={actions} />
    </>
  );
}

const timelineStyles = styleFactory(theme => ({
  page: { flex: 1, backgroundColor: theme.fill_base },
  steps: { padding: theme.h_spacing_sm },
  dot: { width: 10, height: 10, borderRadius: 5, backgroundColor: theme.brand_primary },
}));
