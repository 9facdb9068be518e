/*
 * Lets the user choose kinds of tasks with chips in two rows, the second of which folds away. The
 * parent owns the choice and gets a new list at every press; only the folding is state here. Task
 * counts arrive by flow code and are summed per flow, which decides the chips of the second row.
 */
import { useState } from 'react';
import { View } from 'react-native';

import { useSceneChange } from '~/core/device/secondTap';
import { Icon } from '~/core/kit/Icon';
import { styleFactory, useTheme, useThemedStyles } from '~/core/kit/ThemeProvider';
import { TouchableView } from '~/core/kit/TouchableView';

import { FlowChip } from './FlowChip';
import { allFlows, flows } from './flows';

/** Of the chips that come with their tasks. */
const COUNT_COLOR = '#E6CF8A';

interface FlowFilterProps {
  /**
   * Holds flow keys, not the codes by which counts are given.
   */
  chosen: readonly string[];
  onChange: (chosen: readonly string[]) => void;
  /** By flow code. */
  counts?: readonly { id: string; count: number }[];
  /** How many tasks the choice finds. */
  total?: number;
}

/** Which kinds of tasks the list shows. */
export function FlowFilter({ chosen, onChange, counts = [], total }: FlowFilterProps) {
  const theme = useTheme();
  const styles = useThemedStyles(filterStyles, []);
  const [isOpen, setIsOpen] = useState(true);
  // Compares lengths only, so chosen must hold no key twice and none from outside allFlows.
  const isAll = chosen.length === allFlows.length;

  // The cards below move up or down.
  useSceneChange(isOpen);
  // A flow may cover several codes: with codes a and b and counts a 2, b 3, c 4 it gets 5. A flow
  // without any match gets 0.
  const counted = flows.map(flow => ({
    ...flow,
    count: counts.reduce((sum, { id, count }) => (flow.codes.includes(id) ? sum + count : sum), 0),
  }));
  // Flows with a count colour of their own have a fixed place in the first row; the rest appear
  // only while they have tasks.
  const others = counted.filter(({ countColor, count }) => !countColor && count > 0);

  const chip = ({ key, text, color, countColor = COUNT_COLOR, count }: (typeof counted)[number]) => {
    // A number is shown only on a chosen chip. The press builds a new array and leaves the
    // parent's untouched: with a and b chosen, pressing a hands over just b.
    const isChosen = chosen.includes(key);
    return (
      <FlowChip
        key={key}
        text={text}
        color={color}
        countColor={countColor}
        isChosen={isChosen}
        count={isChosen ? count : undefined}
        onPress={() => onChange(isChosen ? chosen.filter(other => other !== key) : [...chosen, key])}
      />
    );
  };
  return (
    <View style={styles.filter}>
      <View style={styles.row}>
        {counted.filter(({ countColor }) => countColor).map(chip)}
        <FlowChip
          text="全部"
          color={theme.brand_primary}
          countColor={theme.brand_primary}
          isChosen={isAll}
          count={total}
          onPress={() => {
            onChange(isAll ? [] : allFlows);
            // Choosing everything unfolds the second row, and clearing the choice folds it.
            setIsOpen(!isAll);
          }}
        />
      </View>
      {isOpen && <View style={styles.row}>{others.map(chip)}</View>}
      {others.length > 0 && (
        <TouchableView role="button" aria-label={isOpen ? '收起' : '展开'} onPress={() => setIsOpen(!isOpen)} style={styles.toggle}>
          <Icon.Arrow size="sm" direction={isOpen ? 'up' : 'down'} />
        </TouchableView>
      )}
    </View>
  );
}

const filterStyles = styleFactory(theme => ({
  filter: { padding: theme.v_spacing_xs, backgroundColor: theme.fill_base },
  row: { flexDirection: 'row', flexWrap: 'wrap' },
  toggle: { height: 24, alignItems: 'center', justifyContent: 'center' },
}));
