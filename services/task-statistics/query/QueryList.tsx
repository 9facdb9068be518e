import { useNavigation as useScreen } from 'expo-router';
import { useImperativeHandle, useLayoutEffect, useRef, useState, type ComponentType, type Ref } from 'react';
import { View } from 'react-native';

import { HeaderAction } from '~/core/kit/HeaderAction';
import { StyleSheet } from '~/core/kit/StyleSheet';

import { ConditionDialog, type ConditionDialogHandle, type ConditionDialogProps } from './ConditionDialog';
import { ConditionRow } from './ConditionRow';
import { conditionText, type Filter } from './filter';

/** A list that is paged under a filter. */
export interface QueryKind<Params> extends Pick<ConditionDialogProps, 'onValueChanged'> {
  /** The filter that it opens with. */
  filterOf: (params: Params) => Filter;
  /** Loads and draws the rows. It is made anew whenever the dialog is confirmed. */
  Results: ComponentType<{ filter: Filter; params: Params }>;
}

interface QueryListHandle {
  showFilter: () => void;
}

interface QueryListProps<Params> {
  kind: QueryKind<Params>;
  params: Params;
  ref?: Ref<QueryListHandle>;
}

/** Gives the screen its title and the button 过滤, which opens the dialog of the list that is given the result as its `ref`. */
export function useFilterHeader(title: string) {
  const list = useRef<QueryListHandle>(null);
  const screen = useScreen();
  useLayoutEffect(() => {
    const headerRight = () => <HeaderAction title="过滤" onPress={() => list.current?.showFilter()} />;
    screen.setOptions({ title, headerRight });
  }, [screen, title]);
  return list;
}

export function QueryList<Params>({ kind: { filterOf, onValueChanged, Results }, params, ref }: QueryListProps<Params>) {
  const [{ filter, round }, setQuery] = useState(() => ({ filter: filterOf(params), round: 0 }));
  const dialog = useRef<ConditionDialogHandle>(null);
  const showFilter = () => dialog.current?.show(filter);
  useImperativeHandle(ref, () => ({ showFilter }));

  return (
    <View style={styles.screen}>
      <ConditionRow conditions={filter.map(conditionText)} onPress={showFilter} />
      <Results key={round} filter={filter} params={params} />
      <ConditionDialog
        ref={dialog}
        onConditoinChange={next => setQuery({ filter: next, round: round + 1 })}
        onValueChanged={onValueChanged}
      />
    </View>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1 } });
