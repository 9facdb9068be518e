import { useState } from 'react';
import { View } from 'react-native';

import { toOption, type Option } from '~/core/form/options';

import {
  BottomSheet,
  BottomSheetClose,
  BottomSheetContent,
  BottomSheetHeader,
  BottomSheetScrollView,
  BottomSheetTitle,
  BottomSheetTrigger,
  BottomSheetView,
} from './BottomSheet';
import { Fallback, FallbackResponse } from './Fallback';
import { Input } from './Input';
import { Picker, PickerItem, PickerView } from './Picker';
import type { PressableProps } from './Pressable';

/** What loads the choices of a sheet. */
export interface ChoiceQuery {
  isPending: boolean;
  error: unknown;
  refetch: () => unknown;
}

/** Stands in a sheet that has nothing to choose from: the wait, the failure, or that there is nothing. */
export const NoChoices = ({ query, emptyText }: { query?: ChoiceQuery; emptyText?: string }) => (
  <Fallback className="min-h-64">
    <FallbackResponse isPending={query?.isPending} error={query?.error} description={emptyText} onRetry={query?.refetch} />
  </Fallback>
);

interface Choice {
  title: string;
  /** Absent while they load. */
  options: readonly Option[] | undefined;
  query?: ChoiceQuery;
  emptyText?: string;
  /** A first row "全部", which chooses nothing. As "default" it is always there, and marked while nothing is chosen. */
  offersAll?: boolean | 'default';
  /** For a long list: a high sheet, with a field that narrows the choices by their names. */
  filterable?: boolean;
  value?: unknown;
  /** Hears of another choice only: its value, or null for "全部". */
  onChange?: (value: unknown) => void;
}

export type ChoiceSheetProps = Choice & PressableProps;

const ALL = 'all';

function Choices({ options, query, emptyText, offersAll, value, onChange, filter = '' }: Choice & { filter?: string }) {
  const choices = options?.map(toOption) ?? [];
  if (!choices.length && offersAll !== 'default') return <NoChoices query={query} emptyText={emptyText} />;

  const hasChoice = value != null && value !== '';
  // The picker knows texts alone, so a choice goes by its place; -1 marks no row.
  const chosen = !hasChoice && offersAll === 'default' ? ALL : String(choices.findIndex(choice => choice.value === value));
  const choose = (place: string) => {
    if (place !== ALL) onChange?.(choices[Number(place)]?.value);
    else if (hasChoice) onChange?.(null);
  };
  const row = (place: string, label: string) => (
    <BottomSheetClose key={place} asChild>
      <PickerItem value={place} className="px-4">
        {label}
      </PickerItem>
    </BottomSheetClose>
  );
  return (
    <Picker value={chosen} onValueChange={choose}>
      <PickerView>
        {offersAll && row(ALL, '全部')}
        {choices.map(({ label }, place) => label.includes(filter) && row(String(place), label))}
      </PickerView>
    </Picker>
  );
}

function FilteredChoices(choice: Choice) {
  const [filter, setFilter] = useState('');
  return (
    <BottomSheetScrollView stickyHeaderIndices={[0]} stickyHeaderHiddenOnScroll keyboardShouldPersistTaps="handled">
      <View className="bg-background px-4 pb-2">
        <Input placeholder="输入名称过滤" clearButtonMode="always" value={filter} onChangeText={setFilter} />
      </View>
      <Choices {...choice} filter={filter} />
    </BottomSheetScrollView>
  );
}

/** One of a list, chosen in a bottom sheet. All other properties are those of the trigger. */
export function ChoiceSheet({ title, options, query, emptyText, offersAll, filterable, value, onChange, ...trigger }: ChoiceSheetProps) {
  const choice = { title, options, query, emptyText, offersAll, value, onChange };
  const header = (
    <BottomSheetHeader>
      <BottomSheetTitle>{title}</BottomSheetTitle>
    </BottomSheetHeader>
  );
  return (
    <BottomSheet snapPoints={filterable ? '90%' : undefined}>
      <BottomSheetTrigger {...trigger} />
      <BottomSheetContent handleKeyboard={filterable}>
        {filterable ? (
          <>
            {header}
            <FilteredChoices {...choice} />
          </>
        ) : (
          <BottomSheetView>
            {header}
            <Choices {...choice} />
          </BottomSheetView>
        )}
      </BottomSheetContent>
    </BottomSheet>
  );
}
