import { useState } from 'react';

import { Tag } from '~/core/kit/Tag';
import { useNavigation } from '~/core/navigation/navigation';
import { useReloadOnReturn } from '~/core/navigation/useReloadOnReturn';
import { usePagingListState } from '~/core/paging/usePagingListState';
import type { RecordListKind } from '~/core/workflow/createRecordList';
import { RecordList } from '~/core/workflow/RecordList';

import { TagBar } from './TagBar';

interface Filter {
  code?: string;
  name: string;
  color?: string;
}

interface FilteredListKind<Item> extends Required<Pick<RecordListKind<Item, object>, 'Card' | 'detail' | 'paramsOf'>> {
  /** The list opens with the first. */
  filters: readonly Filter[];
  request: (code: string | undefined, page: { start: number; limit: number }, options: { signal: AbortSignal }) => Promise<Item[]>;
}

/** Makes a list of records under a bar of tags, of which one is always chosen. */
export const createFilteredList = <Item extends { uuid?: string | null }>({
  filters,
  request,
  Card,
  detail,
  paramsOf,
}: FilteredListKind<Item>) =>
  function FilteredList() {
    const { navigate } = useNavigation();
    const [chosen, setChosen] = useState(filters[0]?.code);
    const [list, { refresh, reset }] = usePagingListState({
      request: (start, limit, options) => request(chosen, { start, limit }, options),
    });
    useReloadOnReturn(refresh);

    const choose = (code?: string) => {
      if (code === chosen) return;
      setChosen(code);
      reset();
    };
    return (
      <>
        <TagBar>
          {filters.map(({ code, name, color }) => (
            <Tag.CheckableTag key={name} checked={code === chosen} checkedColor={color} onCheckedChange={() => choose(code)}>
              {name}
            </Tag.CheckableTag>
          ))}
        </TagBar>
        <RecordList list={list} Card={Card} onOpen={record => navigate(detail, paramsOf(record))} />
      </>
    );
  };
