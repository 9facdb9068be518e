import { Stack } from 'expo-router';
import { useState } from 'react';
import { View } from 'react-native';

import { CustomApiError } from '~/core/errors/errors';
import { CommonTabView } from '~/core/kit/CommonTabView';
import { notifyError } from '~/core/kit/errorNotice';
import { CheckableTag } from '~/core/kit/Tag';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { AuthSelector } from '~/core/login/auth';
import { useNavigation } from '~/core/navigation/navigation';
import { useReloadOnReturn } from '~/core/navigation/useReloadOnReturn';
import { useAppSelector } from '~/core/store/hooks';
import { AddButton } from '~/core/workflow/AddButton';
import { RecordList } from '~/core/workflow/RecordList';
import { useShelvedPages } from '~/core/workflow/useShelvedPages';

import { DebugRecordCard, placeOfRepairTask, RepairTaskCard } from './cards';
import { getDebugRecords, getRepairTasks } from './endpoints';
import { RepairTaskStatus } from './records';
import { debugRecordShelf, repairTaskShelf } from './slice';
import { steps } from './stepTabs';

const states = [...steps, { step: RepairTaskStatus.END, title: '完成' }];

function RepairTaskList() {
  const styles = useThemedStyles(pageStyles, []);
  const { navigate } = useNavigation();
  const buro = useAppSelector(AuthSelector.user)?.buroNo;
  const [checked, setChecked] = useState<string[]>(() => steps.map(({ step }) => step));
  const [list, { refresh }] = useShelvedPages(repairTaskShelf, getRepairTasks, { buro, status: checked.join(',') });
  useReloadOnReturn(refresh);

  const check = (step: string, isOn: boolean) => {
    const next = isOn ? [...checked, step] : checked.filter(other => other !== step);
    if (next.length) setChecked(next);
  };
  return (
    <>
      <View style={styles.tags}>
        {states.map(({ step, title }) => (
          <CheckableTag key={step} checked={checked.includes(step)} onCheckedChange={isOn => check(step, isOn)}>
            {title}
          </CheckableTag>
        ))}
      </View>
      <RecordList list={list} Card={RepairTaskCard} placeOf={placeOfRepairTask} onOpen={({ uuid }) => navigate('RepairTask', { uuid })} />
    </>
  );
}

function toastRefusal(error: unknown) {
  if (error instanceof CustomApiError) notifyError(error);
}

function DebugRecordList() {
  const { navigate } = useNavigation();
  const [list, { refresh }] = useShelvedPages(debugRecordShelf, getDebugRecords, {}, { onError: toastRefusal });
  useReloadOnReturn(refresh);
  return <RecordList list={list} Card={DebugRecordCard} onOpen={({ uuid }) => navigate('DebugRecord', { uuid })} />;
}

const tabs = [
  { key: 'Repair.RepairTask', title: '抢修工单', detail: 'RepairTask', render: () => <RepairTaskList /> },
  { key: 'Repair.DebugRecord', title: '故障告警', detail: 'DebugRecord', render: () => <DebugRecordList /> },
];

/** The work of the repair crews: their orders, and their records of faults. */
export function RepairPage() {
  const [index, setIndex] = useState(0);
  const detail = tabs[index]?.detail;
  return (
    <>
      <Stack.Screen options={{ headerRight: () => detail && <AddButton detail={detail} /> }} />
      <CommonTabView routes={tabs} index={index} onIndexChange={setIndex} />
    </>
  );
}

const pageStyles = styleFactory(theme => ({
  tags: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: theme.h_spacing_md,
    paddingHorizontal: theme.h_spacing_md,
    paddingVertical: theme.v_spacing_md,
    backgroundColor: theme.fill_base,
  },
}));
