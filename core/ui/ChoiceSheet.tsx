import { toOption, type Option } from '~/core/form/options';

import {
  BottomSheet,
  BottomSheetClose,
  BottomSheetContent,
  BottomSheetHeader,
  BottomSheetTitle,
  BottomSheetTrigger,
  BottomSheetView,
} from './BottomSheet';
import { Fallback, FallbackResponse } from './Fallback';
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

export interface ChoiceSheetProps extends PressableProps {
  title: string;
  /** Absent while they load. */
  options: readonly Option[] | undefined;
  query?: ChoiceQuery;
  emptyText?: string;
  /** A first row "全部", which chooses nothing. */
  offersAll?: boolean;
  value?: unknown;
  /** Hears of another choice only: its value, or null for "全部". */
  onChange?: (value: unknown) => void;
}

/** One of a list, chosen in a bottom sheet. All other properties are those of the trigger. */
export function ChoiceSheet({ title, options, query, emptyText, offersAll, value, onChange, ...trigger }: ChoiceSheetProps) {
  const choices = options?.map(toOption) ?? [];
  // The picker knows texts alone, so a choice goes by its place; -1 marks no row.
  const chosen = String(choices.findIndex(choice => choice.value === value));
  const choose = (place: string) => {
    if (place !== '') onChange?.(choices[Number(place)]?.value);
    else if (value != null && value !== '') onChange?.(null);
  };
  const row = (place: string, label: string) => (
    <BottomSheetClose key={place} asChild>
      <PickerItem value={place} className="px-4">
        {label}
      </PickerItem>
    </BottomSheetClose>
  );
  return (
    <BottomSheet>
      <BottomSheetTrigger {...trigger} />
      <BottomSheetContent>
        <BottomSheetView>
          <BottomSheetHeader>
            <BottomSheetTitle>{title}</BottomSheetTitle>
          </BottomSheetHeader>
          {choices.length > 0 ? (
            <Picker value={chosen} onValueChange={choose}>
              <PickerView>
                {offersAll && row('', '全部')}
                {choices.map(({ label }, place) => row(String(place), label))}
              </PickerView>
            </Picker>
          ) : (
            <NoChoices query={query} emptyText={emptyText} />
          )}
        </BottomSheetView>
      </BottomSheetContent>
    </BottomSheet>
  );
}
