/*
 * Shows what a list is filtered by as a wrapping row of chips. Every chip does the same thing on a
 * press, whichever group it stands for.
 */
import { View } from 'react-native';

import { Tag } from '~/core/kit/Tag';
import { styleFactory, useTheme, useThemedStyles } from '~/core/kit/ThemeProvider';
import { TouchableView } from '~/core/kit/TouchableView';

interface ConditionRowProps {
  /**
   * Used as keys, so they must differ; conditionText starts each with its group's title, and a
   * group with nothing selected still gets a chip.
   */
  conditions: readonly string[];
  onPress: () => void;
}

/** The filter of a list, as one chip for each of its groups. */
export function ConditionRow({ conditions, onPress }: ConditionRowProps) {
  const theme = useTheme();
  const styles = useThemedStyles(rowStyles, []);
  return (
    <View style={styles.row}>
      {conditions.map(text => (
        <TouchableView key={text} role="button" feedback="opacity" onPress={onPress}>
          <Tag color={theme.brand_warning}>{text}</Tag>
        </TouchableView>
      ))}
    </View>
  );
}

const rowStyles = styleFactory(theme => ({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: theme.h_spacing_sm, padding: theme.h_spacing_sm, backgroundColor: theme.fill_base },
}));
