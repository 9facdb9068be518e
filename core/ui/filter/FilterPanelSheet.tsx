import { useState } from 'react';
import { View } from 'react-native';

import { Button } from '../Button';
import { TopSheet } from '../TopSheet';
import type { FilterValue } from './filter';
import { FilterPanel, type FilterPanelProps } from './FilterPanel';

interface DraftProps extends Omit<FilterPanelProps, 'onChange'> {
  onConfirm?: (value: FilterValue) => void;
  onReset?: () => void;
  closeOnConfirm?: boolean;
  closeOnReset?: boolean;
  onOpenChange?: (open: boolean) => void;
}

export interface FilterPanelSheetProps extends DraftProps {
  open: boolean;
}

/** Drops a filter from the top of the screen. What is chosen there counts from "确定" on. */
export const FilterPanelSheet = ({ open, ...props }: FilterPanelSheetProps) => (
  <TopSheet open={open} onOpenChange={props.onOpenChange}>
    <Draft {...props} />
  </TopSheet>
);

/** Goes with the sheet's content, so each opening starts from the caller's value. */
function Draft(props: DraftProps) {
  const { value, onConfirm, onReset, closeOnConfirm = true, closeOnReset = true, onOpenChange, ...panel } = props;
  const [draft, setDraft] = useState<FilterValue>();
  const confirm = () => {
    onConfirm?.(draft ?? value);
    if (closeOnConfirm) onOpenChange?.(false);
  };
  const reset = () => {
    setDraft(undefined);
    onReset?.();
    if (closeOnReset) onOpenChange?.(false);
  };
  return (
    <>
      <FilterPanel
        {...panel}
        value={draft ?? value}
        onChange={(section, choice) => setDraft(known => ({ ...(known ?? value), [section]: choice }))}
      />
      <View className="flex-row gap-3 border-t border-border p-3">
        <Button variant="outline" className="flex-1 rounded-full" textClassName="font-medium" onPress={reset}>
          重置
        </Button>
        <Button className="flex-1 rounded-full" textClassName="font-medium" onPress={confirm}>
          确定
        </Button>
      </View>
    </>
  );
}

export default FilterPanelSheet;
