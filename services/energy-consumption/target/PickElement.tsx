import { skipToken } from '@tanstack/react-query';
import { Stack } from 'expo-router';
import { useMemo, useState } from 'react';

import { AnalysisEmpty } from '~/core/analysis/AnalysisView';
import { useAnalysis } from '~/core/analysis/useAnalysis';
import { useThunkSource } from '~/core/energy/useThunkSource';
import { Empty } from '~/core/kit/Empty';
import { HeaderAction } from '~/core/kit/HeaderAction';
import { TreeField } from '~/core/kit/tree/TreeField';
import { TreeHeader } from '~/core/kit/tree/TreeHeader';
import { TreeProvider } from '~/core/kit/tree/TreeProvider';
import { TreeProviderList, type TreeProviderRow } from '~/core/kit/tree/TreeProviderList';
import { AuthSelector } from '~/core/login/auth';
import { withHandedParams } from '~/core/navigation/withHandedParams';
import { useAnswer } from '~/core/pick/pickerAnswer';
import { useReadAnew } from '~/core/state/useReadAnew';
import { useAppDispatch, useAppSelector } from '~/core/store/hooks';
import { GeneralDataSource } from '~/core/tree/dataSource';

import { ElementSelector, loadElements, type Element } from '../state/element';

export interface PickElementParams {
  /** Every element unless given. */
  selectable?: (element: Element) => boolean;
  onSelect: (element: Element) => void;
}

const INDENT = 26;

const ElementRow = ({ identifier, level, selectable }: TreeProviderRow & Pick<PickElementParams, 'selectable'>) => (
  <TreeField<string, Element> identifier={identifier}>
    {({ node, selected, expanded, select, expand }) => (
      <TreeHeader
        title={node?.name}
        offset={level * INDENT}
        isLeaf={!node?.children.length}
        selectable={node && selectable?.(node)}
        selected={selected}
        expanded={expanded}
        select={select}
        expand={expand}
      />
    )}
  </TreeField>
);

export const PickElement = withHandedParams(({ selectable, onSelect }: PickElementParams) => {
  const answer = useAnswer();
  const user = useAppSelector(AuthSelector.user);
  const { table, index } = useAppSelector(ElementSelector.elementState);
  const bureau = { buroNo: user?.buroNo, subBuroNo: user?.subBuroNo };
  const load = useAnalysis(useThunkSource(loadElements), index.length ? skipToken : bureau);
  const dispatch = useAppDispatch();
  useReadAnew(index.length ? index : undefined, () => dispatch(loadElements(bureau)));
  const dataSource = useMemo(() => GeneralDataSource.of(table, index), [table, index]);
  const [selected, setSelected] = useState<Element>();

  return (
    <TreeProvider dataSource={dataSource} onTreeStateChange={({ selected: [id] }) => setSelected(id === undefined ? undefined : table[id])}>
      <Stack.Screen
        options={{
          title: selected?.name ?? '选择产品/用能单元',
          headerRight: () => (
            <HeaderAction title="完成" disabled={!selected} onPress={() => answer(() => selected && onSelect(selected))} />
          ),
        }}
      />
      <TreeProviderList
        // One element may stand in several places.
        keyExtractor={(row, at) => `${row.identifier}@${at}`}
        renderItem={({ item }) => <ElementRow {...item} selectable={selectable} />}
        ListEmptyComponent={load.loading ? <Empty text="加载中..." /> : <AnalysisEmpty analysis={load} emptyText="没有数据" />}
      />
    </TreeProvider>
  );
});
