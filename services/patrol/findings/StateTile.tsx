import { use, type ReactNode } from 'react';
import { Text, View } from 'react-native';

import { turnedOver } from '~/core/device/secondTap';
import { FormReadOnlyContext } from '~/core/form/ControlProvider';
import { useFormInstance } from '~/core/form/Form';
import { useFieldValue } from '~/core/form/useFormValue';
import { List } from '~/core/kit/List';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { TouchableView } from '~/core/kit/TouchableView';

import type { TileStates } from './tileStates';

interface StateTileProps<State> {
  title: string;
  /** The field with its state. */
  name: string;
  states: TileStates<State>;
  /** It takes a whole row, not half of one. */
  wide?: boolean;
  /** Hears of the state that a press has just left. */
  onTurn?: (before: State) => void;
}

/** Something that is checked. A press takes it to its next state. */
export function StateTile<State>({ title, name, states, wide, onTurn }: StateTileProps<State>) {
  const styles = useThemedStyles(tileStyles, []);
  const form = useFormInstance();
  const state = useFieldValue<State>(name);
  const warns = states.warns(state);
  const badge = states.badge ? states.badge(state) : String(state ?? '');
  const turn = () => {
    turnedOver();
    form.change(name, states.next(state));
    onTurn?.(state);
  };
  return (
    <View style={[styles.place, wide && styles.wide]}>
      <TouchableView role="button" disabled={use(FormReadOnlyContext)} onPress={turn} style={[styles.tile, warns && styles.warning]}>
        <Text style={styles.title}>{title}</Text>
        {badge ? <Text style={[styles.badge, warns && styles.warningBadge]}>{badge}</Text> : null}
      </TouchableView>
    </View>
  );
}

export function TileGrid({ title, children }: { title?: string; children: ReactNode }) {
  const styles = useThemedStyles(tileStyles, []);
  return (
    <List Header={title} hideDivider>
      <View style={styles.grid}>{children}</View>
    </List>
  );
}

const tileStyles = styleFactory(theme => ({
  grid: { flexDirection: 'row', flexWrap: 'wrap', padding: 10, backgroundColor: theme.fill_base },
  place: { width: '50%', padding: 6 },
  wide: { width: '100%' },
  tile: {
    flexGrow: 1,
    justifyContent: 'center',
    minHeight: 56,
    paddingHorizontal: theme.h_spacing_md,
    paddingVertical: 18,
    overflow: 'hidden',
    borderWidth: 1,
    borderRadius: theme.radius_md,
    borderColor: theme.border_color_base,
  },
  warning: { borderColor: theme.brand_warning, backgroundColor: `${theme.brand_warning}1F` },
  title: { fontSize: theme.font_size_base, color: theme.color_text_base },
  badge: {
    position: 'absolute',
    top: 0,
    right: 0,
    paddingHorizontal: 6,
    borderBottomLeftRadius: theme.radius_md,
    fontSize: 11,
    lineHeight: 17,
    color: 'white',
    backgroundColor: theme.brand_primary,
  },
  warningBadge: { color: theme.color_text_base, backgroundColor: theme.brand_warning },
}));
