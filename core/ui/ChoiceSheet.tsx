import { Children, useState } from 'react';
import { View, type ScrollViewProps } from 'react-native';

import { toOption, type Option } from '~/core/form/options';
import { VirtualList } from '~/core/list/VirtualList';

import {
  BottomSheet,
  BottomSheetClose,
  BottomSheetContent,
  BottomSheetHeader,
  BottomSheetTitle,
  BottomSheetTrigger,
  BottomSheetView,
  SheetScrollElement,
} from './BottomSheet';
import { Input } from './Input';
import { NoChoices, useChoiceQuery, type ChoiceQuery } from './NoChoices';
import { Picker, PickerItem, PickerView } from './Picker';
import type { PressableProps } from './Pressable';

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

/** More choices than any screen holds: as a virtual list, in a sheet as high as can be. */
const MANY = 40;

/** The field stays in reach: it comes back as soon as one scrolls up. */
const ScrollUnderField = ({ children, ...props }: ScrollViewProps) => (
  <SheetScrollElement {...props} stickyHeaderIndices={[0]} stickyHeaderHiddenOnScroll>
    {Children.toArray(children)}
  </SheetScrollElement>
);

function Choices({ options, query, emptyText, offersAll, filterable, value, onChange }: Choice) {
  const [filter, setFilter] = useState('');
  const choices = options?.map(toOption) ?? [];
  const hasAll = offersAll === 'default' || (offersAll && choices.length > 0);
  // Above a list that has not come, "全部" alone would pass for all that there is.
  const isComplete = choices.length > 0 || (hasAll && !query?.isPending && !query?.error);
  const noChoices = isComplete ? null : <NoChoices query={query} emptyText={emptyText} />;

  const hasChoice = value != null && value !== '';
  // The picker knows texts alone, so a choice goes by its place; -1 marks no row.
  const chosen = !hasChoice && offersAll === 'default' ? ALL : String(choices.findIndex(choice => choice.value === value));
  const choose = (place: string) => {
    if (place !== ALL) onChange?.(choices[Number(place)]?.value);
    else if (hasChoice) onChange?.(null);
  };
  const rows = choices.map(({ label }, place) => ({ place: String(place), label })).filter(({ label }) => label.includes(filter));
  if (hasAll) rows.unshift({ place: ALL, label: '全部' });
  const draw = ({ place, label }: (typeof rows)[number]) => (
    <BottomSheetClose key={place} asChild>
      <PickerItem value={place} className="px-4">
        {label}
      </PickerItem>
    </BottomSheetClose>
  );

  const field = filterable && (
    <View className="bg-background px-4 pb-2">
      <Input placeholder="输入名称过滤" clearButtonMode="always" value={filter} onChangeText={setFilter} />
    </View>
  );
  return (
    <Picker value={chosen} onValueChange={choose}>
      {isHigh({ options, filterable }) ? (
        <VirtualList
          data={rows}
          keyExtractor={({ place }) => place}
          renderItem={({ item }) => draw(item)}
          ListHeaderComponent={field || null}
          ListEmptyComponent={noChoices ? null : <NoChoices emptyText="没有匹配的选项" />}
          ListFooterComponent={noChoices}
          renderScrollComponent={field ? ScrollUnderField : SheetScrollElement}
          keyboardShouldPersistTaps="handled"
        />
      ) : (
        <>
          <PickerView>{rows.map(draw)}</PickerView>
          {noChoices}
        </>
      )}
    </Picker>
  );
}

const isHigh = ({ options = [], filterable }: Pick<Choice, 'options' | 'filterable'>) => filterable || options.length > MANY;

/** One of a list, chosen in a bottom sheet. All other properties are those of the trigger. */
export function ChoiceSheet({ title, options, query, emptyText, offersAll, filterable, value, onChange, ...trigger }: ChoiceSheetProps) {
  const choice = { title, options, query: useChoiceQuery(query), emptyText, offersAll, filterable, value, onChange };
  const content = (
    <>
      <BottomSheetHeader>
        <BottomSheetTitle>{title}</BottomSheetTitle>
      </BottomSheetHeader>
      <Choices {...choice} />
    </>
  );
  return (
    <BottomSheet snapPoints={isHigh(choice) ? '90%' : undefined}>
      <BottomSheetTrigger {...trigger} />
      <BottomSheetContent handleKeyboard={filterable}>
        {isHigh(choice) ? content : <BottomSheetView>{content}</BottomSheetView>}
      </BottomSheetContent>
    </BottomSheet>
  );
}
