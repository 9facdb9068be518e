import { useState } from 'react';
import { View } from 'react-native';

import { call } from '~/core/api/call';
import { ifNothingFound } from '~/core/api/ifNothingFound';
import { normalizeCoordinate } from '~/core/device/coordinate';
import { useTheme } from '~/core/kit/ThemeProvider';
import { VirtualList } from '~/core/list/VirtualList';
import { useNavigate2MapNavigation } from '~/core/map/useNavigate2MapNavigation';
import { useNavigation, useResumeEffect } from '~/core/navigation/navigation';
import { usePagingListSWR } from '~/core/paging/usePagingSWR';
import { type RequestKey, useRequest } from '~/core/query/useRequest';
import { useTaskPermissionCheck } from '~/services/safe-production/useTaskPermissionCheck';
import { kindOfTask } from '~/services/workflow/workflowKinds';

import { flowCounts, type WorkListItem, workList, type WorkListPage } from './endpoints';
import { FlowFilter } from './FlowFilter';
import { allFlows, codesOf } from './flows';
import { TaskItem } from './TaskItem';

const fetchCounts = () => call(flowCounts, codesOf(allFlows));

const keyOfPage = (page: WorkListPage) => page.module && [workList.name, page];
const fetchPage = ([, page]: RequestKey) => call(workList, page as WorkListPage).catch(ifNothingFound({ list: [], totalCount: 0 }));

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
    if (!screen) return;
    if (asksPermission) checkPermission(uuid, enabled => navigate(screen, { uuid, enabled }));
    else navigate(screen, params?.(task) ?? { uuid });
  };
}

/** The steps of all workflows that wait for the user. */
export function TodoList() {
  const { fill_body: backgroundColor } = useTheme();
  const [chosen, setChosen] = useState(allFlows);
  const module = codesOf(chosen);
  const [list, pages] = usePagingListSWR(({ start, limit }) => keyOfPage({ module, start, limit }), fetchPage, {
    flatten: page => page.list,
  });
  const total = useRequest(keyOfPage({ module, start: 0, limit: 1 }), fetchPage);
  const counts = useRequest([flowCounts.name], fetchCounts);
  useResumeEffect(() => {
    for (const { mutate } of [pages, total, counts]) void mutate();
  });
  const openTask = useOpenTask();
  const openMap = useNavigate2MapNavigation();

  return (
    <View style={{ flex: 1, backgroundColor }}>
      <FlowFilter chosen={chosen} onChange={setChosen} counts={counts.data} total={total.data?.totalCount} />
      <VirtualList
        key={module}
        {...list}
        keyExtractor={task => task.taskId}
        renderItem={({ item, index }) => (
          <TaskItem
            task={item}
            index={index}
            onPress={() => openTask(item)}
            onLocate={() => openMap({ data: (list.data ?? []).map(placeOf), initialIndex: index })}
          />
        )}
      />
    </View>
  );
}
