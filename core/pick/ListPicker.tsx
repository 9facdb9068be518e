import { Picker, type PickerProps } from '~/core/form/Picker';

import type { Choice } from './useListChoice';
import { usePickList } from './usePickList';

export interface ListPickerProps<Item> extends Choice<Item>, Omit<PickerProps, 'value' | 'onPress'> {
  /** Stands in the box as a value while nothing is chosen, in place of a grey `placeHolder`. */
  word?: string;
  /** Of the pick list. */
  title?: string;
  /** The list opens with the chosen entry marked. */
  preselect?: boolean;
}

/** The box of a choice: it shows the entry's name and opens the list. */
export function ListPicker<Item extends { name?: string | null }>(props: ListPickerProps<Item>) {
  const { items, load, loading, failed: _failed, retry, value, onValueChange, word, title, preselect, ...box } = props;
  const pick = usePickList();
  const data = items ?? load;
  const open = () =>
    pick({
      data,
      title,
      selected: preselect && value ? [value] : undefined,
      // Two entries may share an id or a name.
      keyExtractor: (_, index) => String(index),
      titleExtractor: item => item.name ?? '',
      onFinish: ([item]) => item && onValueChange(item),
    });
  return <Picker value={value?.name ?? word} isPending={loading} onPress={() => (data ? open() : loading || retry?.())} {...box} />;
}
