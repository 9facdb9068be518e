import { Stack } from 'expo-router';
import { useState } from 'react';

import { HeaderButton } from '../HeaderButton';
import type { FilterSection, FilterValue } from './filter';
import { FilterPanelSheet } from './FilterPanelSheet';

interface HeaderFilterProps {
  sections: FilterSection[];
  value: FilterValue;
  onChange: (value: FilterValue) => void;
}

/** Puts "筛选" into the header of its screen, and the sheet that this opens. */
export function HeaderFilter({ sections, value, onChange }: HeaderFilterProps) {
  const [isOpen, setIsOpen] = useState(false);
  return (
    <>
      <Stack.Screen options={{ headerRight: () => <HeaderButton onPress={() => setIsOpen(was => !was)}>筛选</HeaderButton> }} />
      <FilterPanelSheet
        open={isOpen}
        onOpenChange={setIsOpen}
        sections={sections}
        value={value}
        onConfirm={onChange}
        onReset={() => onChange({})}
      />
    </>
  );
}
