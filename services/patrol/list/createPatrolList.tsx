import { useMemo } from 'react';
import { View } from 'react-native';

import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { useNavigation, useNavigationParam } from '~/core/navigation/navigation';
import { useReloadOnReturn } from '~/core/navigation/useReloadOnReturn';
import { usePagingListSWR } from '~/core/paging/usePagingSWR';
import { fetchCodes, useDictCode } from '~/core/pick/dictCodes';
import { ListPicker } from '~/core/pick/ListPicker';
import { useListChoice } from '~/core/pick/useListChoice';
import { useAppDispatch } from '~/core/store/hooks';
import { RecordList } from '~/core/workflow/RecordList';

import type { PatrolLine } from '../lines';
import { createTaskCard } from './cards';
import { useHeldPages } from './useHeldPages';

const allTypes = { value: '', name: '全部' };

/** "全部" until another type is picked, but only once there are types to pick from. */
function usePatrolType(codeType: string) {
  const [codes, loading, retry] = useDictCode(codeType);
  const items = useMemo(() => (codes?.length ? [allTypes, ...codes] : undefined), [codes]);
  const dispatch = useAppDispatch();
  const load = async () => [allTypes, ...(await dispatch(fetchCodes(codeType)))];
  return useListChoice({ items, load, loading, failed: !items && !loading, retry }, { keyOf: ({ value }) => value });
}

function useCachedPages({ calls, listsByOrg }: PatrolLine, filter: string) {
  const orgNo = useNavigationParam('orgNo');
  const subburo = (listsByOrg && orgNo) || undefined;
  const [list, { mutate }] = usePagingListSWR(calls.list, ({ start, limit }) => ({ start, limit, filter, subburo }));
  useReloadOnReturn(() => void mutate());
  return list;
}

/** Makes the screen that lists a line's tasks by their type. */
export function createPatrolList(line: PatrolLine) {
  const { stateKey, screen, codeType = '' } = line;
  const Card = createTaskCard(line.namesScope);
  const usePages = stateKey ? (filter: string) => useHeldPages(stateKey, filter) : (filter: string) => useCachedPages(line, filter);

  return function PatrolList() {
    const styles = useThemedStyles(barStyles, []);
    const { navigate } = useNavigation();
    const type = usePatrolType(codeType);
    const filter = type.value?.value ?? '';
    const list = usePages(filter);
    return (
      <>
        <View style={styles.bar}>
          <ListPicker {...type} placeHolder="请选择巡视类别" title="巡视类别" preselect />
        </View>
        <RecordList key={filter} list={list} Card={Card} onOpen={task => navigate(screen, stateKey ? { id: task.uuid } : { task })} />
      </>
    );
  };
}

const barStyles = styleFactory(theme => ({
  bar: {
    zIndex: 1,
    paddingHorizontal: theme.h_spacing_lg,
    paddingVertical: theme.v_spacing_sm,
    backgroundColor: theme.fill_base,
    boxShadow: '0 1px 2px rgba(0, 0, 0, 0.08)',
  },
}));
