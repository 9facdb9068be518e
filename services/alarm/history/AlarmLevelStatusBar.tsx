import { Fragment, type ReactNode } from 'react';
import { Text, View } from 'react-native';

import { Divider } from '~/core/kit/Divider';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { TouchableView } from '~/core/kit/TouchableView';
import { gravestFirst } from '~/new-app/features/alarm/levels';

interface Props {
  /** A level's code. */
  value?: string;
  onValueChange: (level?: string) => void;
  /** The alpha of the chosen button's colour, as two hexadecimal digits. */
  tint: string;
  /** What follows a level's name. */
  renderCount: (level: string) => ReactNode;
}

/** Tells how many alarms there are of each level, and narrows the list to one. */
export function AlarmLevelStatusBar({ value, onValueChange, tint, renderCount }: Props) {
  const styles = useThemedStyles(barStyles, []);
  return (
    <View style={styles.bar}>
      {gravestFirst.map(({ eventLevel, name, color }, at) => {
        const level = String(eventLevel);
        const isChosen = level === value;
        return (
          <Fragment key={level}>
            {at > 0 && <Divider vertical />}
            <TouchableView
              role="checkbox"
              aria-checked={isChosen}
              feedback="opacity"
              style={[styles.button, isChosen && { backgroundColor: color + tint }]}
              onPress={() => onValueChange(isChosen ? undefined : level)}
            >
              <Text style={[styles.text, { color }]}>
                {name}
                {renderCount(level)}
              </Text>
            </TouchableView>
          </Fragment>
        );
      })}
    </View>
  );
}

const barStyles = styleFactory(theme => ({
  bar: {
    flexDirection: 'row',
    marginTop: theme.v_spacing_sm,
    marginHorizontal: theme.h_spacing_sm,
    overflow: 'hidden',
    borderRadius: theme.radius_lg,
    backgroundColor: theme.fill_base,
  },
  button: { flex: 1, height: 44, alignItems: 'center', justifyContent: 'center' },
  text: { fontSize: theme.font_size_caption },
}));
