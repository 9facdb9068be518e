import { useNavigation as useScreen } from 'expo-router';
import { useLayoutEffect, type ComponentType } from 'react';

import { useNavigation } from '~/core/navigation/navigation';
import { useReloadOnReturn } from '~/core/navigation/useReloadOnReturn';

import { AddButton } from './AddButton';
import type { Field } from './pairs';
import { RecordList, type Paged, type RecordListProps } from './RecordList';
import { useRecordParams } from './useRecordParams';

export interface RecordListKind<Item, Params> extends Pick<RecordListProps<Item>, 'Card' | 'placeOf' | 'idOf'> {
  title: string;
  /** A hook that gives what `usePagingListSWR` or `usePagingListState` gives. */
  usePages: (params: Partial<Params>) => readonly [Paged<Item>, { mutate: () => unknown } | { refresh: () => unknown }];
  /** The parameters that are texts, and so may come from an address. */
  textParams?: readonly Field<Params>[];
  /** The screen of one record. It gets the `uuid`, unless `paramsOf` says what else. */
  detail: string;
  paramsOf?: (record: Item) => object;
  /** Where the records are of several types, each with its screen or none; `detail` is then only for a new one. */
  routeOf?: (record: Item) => string | undefined;
  /** On the header's button, which opens that screen without a record. */
  add?: string;
  /** A button of the kind's own in that place. */
  HeaderButton?: ComponentType;
  /** Unless false, the list is loaded again each time the user comes back to it. */
  reloadsOnReturn?: boolean;
  /** Where the opener has handed over a function for it, a tap gives that the record and closes the list. */
  select?: { title: string; handlerOf: (params: Partial<Params>) => ((record: Item) => void) | undefined };
}

/** Makes the screen that lists a kind of record. */
export function createRecordList<Item extends { uuid?: string | null }, Params extends object = object>({
  title,
  usePages,
  textParams = [],
  detail,
  paramsOf = ({ uuid }) => ({ uuid }),
  routeOf = () => detail,
  add,
  HeaderButton,
  reloadsOnReturn = true,
  select,
  ...cards
}: RecordListKind<Item, Params>) {
  return function RecordListScreen() {
    const params = useRecordParams<Params>(textParams);
    const { navigate, goBack, isFocused } = useNavigation();
    const [list, pages] = usePages(params);
    useReloadOnReturn(() => {
      if (reloadsOnReturn) void ('mutate' in pages ? pages.mutate() : pages.refresh());
    });

    const onSelect = select?.handlerOf(params);
    const isSelecting = onSelect !== undefined;
    const screen = useScreen();
    useLayoutEffect(() => {
      const adding = () => (HeaderButton ? <HeaderButton /> : <AddButton detail={detail} title={add} />);
      screen.setOptions({
        title: isSelecting ? select?.title : title,
        headerRight: (add || HeaderButton) && !isSelecting ? adding : undefined,
      });
    }, [screen, isSelecting]);

    const open = (record: Item) => {
      const route = routeOf(record);
      if (!onSelect) {
        if (route) navigate(route, paramsOf(record));
      }
      // A second tap would close the opener too.
      else if (isFocused()) {
        onSelect(record);
        goBack();
      }
    };
    return <RecordList {...cards} list={list} onOpen={open} />;
  };
}
