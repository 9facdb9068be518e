/*
 * Shows the waiting tasks of the chosen kinds below a filter with counts. The chosen keys become
 * one string of flow codes, which drives both the paged list and the total, while the counts per
 * kind always cover all flows. Pressing a card looks up the kind again to find the screen and its
 * params.
 */
import { skipToken } from '@tanstack/react-query';
import { useState } from 'react';
import { View } from 'react-native';

import { normalizeCoordinate } from '~/core/device/coordinate';
import { useTheme } from '~/core/kit/ThemeProvider';
import { useNavigation } from '~/core/navigation/navigation';
import { useReloadOnReturn } from '~/core/navigation/useReloadOnReturn';
import { usePagingListSWR } from '~/core/paging/usePagingSWR';
import { useRequest } from '~/core/query/useRequest';
import { useTaskPermissionCheck } from '~/core/ticket/useTaskPermissionCheck';
import { RecordList } from '~/core/workflow/RecordList';
import { kindOfTask } from '~/services/workflow/workflowKinds';

import { flowCounts, type WorkListItem, workList } from './endpoints';
import { FlowFilter } from './FlowFilter';
import { allFlows, codesOf } from './flows';
import { TaskItem } from './TaskItem';

/**
 * A task without a number gets an empty title here.
 */
const placeOf = (task: WorkListItem) => ({
  key: task.businessKey,
  title: task.taskNo ?? '',
  status: task.statusName,
  description: task.factoryName,
  address: task.address,
  coordinate: normalizeCoordinate(task),
});

/** Opens the screen of a task's workflow. */
function useOpenTask() {
  const { navigate } = useNavigation();
  const checkPermission = useTaskPermissionCheck();
  return (task: WorkListItem) => {
    const { screens, params, asksPermission } = kindOfTask(task.module);
    const screen = screens?.[task.module];
    const uuid = task.businessKey;
    // A flow code without a screen makes the press do nothing.
    if (!screen) return;
    // Navigation waits for the permission check to call back with `enabled`; other kinds open at
    // once, with just the uuid unless they build their own params.
    if (asksPermission) checkPermission(uuid, enabled => navigate(screen, { uuid, enabled }));
    else navigate(screen, params?.(task) ?? { uuid });
  };
}

/** The steps of all workflows that wait for the user. */
export function TodoList() {
  const { fill_body: backgroundColor } = useTheme();
  const [chosen, setChosen] = useState(allFlows);
  // The codes follow the order of `flows`, not of the presses, so the same choice gives the same
  // string. It is also the key of the list, which therefore starts afresh when the choice changes.
  const module = codesOf(chosen);
  // With nothing chosen there are no codes, and the skip token keeps both queries from being sent.
  const pageOf = (start: number, limit: number) => (module ? { module, start, limit } : skipToken);
  const [list, pages] = usePagingListSWR(workList, ({ start, limit }) => pageOf(start, limit), { flatten: page => page.list });
  // Asks for a single row, as only `totalCount` is used.
  const total = useRequest(workList, pageOf(0, 1));
  // Independent of the choice, so chips that are off keep their counts.
  const counts = useRequest(flowCounts, codesOf(allFlows));
  useReloadOnReturn(() => {
    for (const { mutate } of [pages, total, counts]) void mutate();
  });
  const openTask = useOpenTask();

  return (
    <View style={{ flex: 1, backgroundColor }}>
      <FlowFilter chosen={chosen} onChange={setChosen} counts={counts.data} total={total.data?.totalCount} />
      <RecordList
        key={module}
        list={list}
        keyOf={task => task.taskId}
        idOf={task => task.businessKey}
        Card={TaskItem}
        onOpen={openTask}
        placeOf={placeOf}
      />
    </View>
  );
}
