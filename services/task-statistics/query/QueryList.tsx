import { useNavigation as useScreen } from 'expo-router';
import { useImperativeHandle, useLayoutEffect, useRef, useState, type ComponentType, type Ref } from 'react';
import { View } from 'react-native';

import { Button } from '~/core/kit/Button';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { usePagingListState, type PageRequest } from '~/core/paging/usePagingListState';
import type { Paged } from '~/core/workflow/RecordList';

import { ConditionDialog, type ConditionDialogHandle, type ConditionDialogProps } from './ConditionDialog';
import { ConditionRow } from './ConditionRow';
import { conditionText, type Filter } from './filter';

/** A list that is paged under a filter. */
export interface QueryKind<Row, Params> extends Pick<ConditionDialogProps, 'onValueChanged'> {
  /** The filter that it opens with. */
  filterOf: (params: Params) => Filter;
  request: (filter: Filter, page: { start: number; limit: number }, params: Params) => ReturnType<PageRequest<Row>>;
  List: ComponentType<{ list: Paged<Row> }>;
}

interface QueryListHandle {
  showFilter: () => void;
}

interface QueryListProps<Row, Params> {
  kind: QueryKind<Row, Params>;
  params: Params;
  ref?: Ref<QueryListHandle>;
}

/** Gives the screen its title and the button 过滤, which opens the dialog of the list that is given the result as its `ref`. */
export function useFilterHeader(title: string) {
  const list = useRef<QueryListHandle>(null);
  const screen = useScreen();
  useLayoutEffect(() => {
    const headerRight = () => <Button type="clear" size="small" color="white" title="过滤" onPress={() => list.current?.showFilter()} />;
    screen.setOptions({ title, headerRight });
  }, [screen, title]);
  return list;
}

export function QueryList<Row, Params>({ kind: { filterOf, request, onValueChanged, List }, params, ref }: QueryListProps<Row, Params>) {
  const [filter, setFilter] = useState(() => filterOf(params));
  const [list, { reset }] = usePagingListState<Row>({ request: (start, limit) => request(filter, { start, limit }, params) });
  const dialog = useRef<ConditionDialogHandle>(null);
  const showFilter = () => dialog.current?.show(filter);
  useImperativeHandle(ref, () => ({ showFilter }));

  const change = (next: Filter) => {
    setFilter(next);
    reset();
  };
  return (
    <View style={styles.screen}>
      <ConditionRow conditions={filter.map(conditionText)} onPress={showFilter} />
      <List list={list} />
      <ConditionDialog ref={dialog} onConditoinChange={change} onValueChanged={onValueChanged} />
    </View>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1 } });
