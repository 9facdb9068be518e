import { SegmentedControl } from '~/core/kit/SegmentedControl';
import { StyleSheet } from '~/core/kit/StyleSheet';

import { RelatedFilter } from './endpoints';

const texts = { [RelatedFilter.UNBIND]: '未关联', [RelatedFilter.BINDED]: '已关联', [RelatedFilter.ALL]: '全部' };

interface RelationSwitchProps {
  filters: readonly number[];
  value: number;
  onChange: (filter: number) => void;
}

export const RelationSwitch = ({ filters, value, onChange }: RelationSwitchProps) => (
  <SegmentedControl
    style={styles.control}
    values={filters.map(filter => texts[filter] ?? '')}
    selectedIndex={filters.indexOf(value)}
    onValueChange={(_, at) => onChange(filters[at] ?? value)}
  />
);

const styles = StyleSheet.create({ control: { marginHorizontal: 12, marginTop: 12, marginBottom: 6 } });
