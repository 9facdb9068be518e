import { ListPicker, type ListPickerProps } from '~/core/pick/ListPicker';
import type { ChoiceList } from '~/core/pick/useListChoice';

/** What the unit picker of an area takes; it knows its list itself. */
export type UnitPickerProps<Unit> = Omit<ListPickerProps<Unit>, keyof ChoiceList<Unit>>;

export const UnitPicker = <Unit extends { name: string }>(props: ListPickerProps<Unit>) => (
  <ListPicker title="选择单位" placeHolder="请选择单位" preselect {...props} />
);
