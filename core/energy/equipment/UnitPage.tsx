import type { ReactNode } from 'react';
import { View } from 'react-native';

import { separator } from '~/core/kit/colors';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { PeriodBar } from '~/core/period/PeriodBar';
import type { PeriodChoice } from '~/core/period/usePeriod';
import type { ChoiceList } from '~/core/pick/useListChoice';

import { UnitPicker } from '../UnitPicker';

export interface Unit {
  id: string;
  name: string;
}

/** What the `useFactory` of an area gives. */
export type UnitChoice<U> = readonly [unit: U | undefined, choose: (unit: U) => void, units: ChoiceList<U>];

interface Props<U> {
  unitChoice: UnitChoice<U>;
  period?: PeriodChoice;
  children: ReactNode;
}

/** A table about one unit, and perhaps one period, under the pickers of these. */
export function UnitPage<U extends Unit>({ unitChoice: [unit, choose, units], period, children }: Props<U>) {
  return (
    <View style={styles.page}>
      <View style={styles.head}>
        <UnitPicker {...units} value={unit} onValueChange={choose} />
        {period && <PeriodBar period={period} />}
      </View>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, gap: 10, padding: 12, paddingBottom: 0, backgroundColor: 'white' },
  head: { gap: 10, paddingBottom: 10, borderBottomWidth: StyleSheet.hairlineWidth, borderColor: separator },
});
