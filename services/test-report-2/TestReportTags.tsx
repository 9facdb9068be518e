import { Text, View } from 'react-native';

import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { TouchableView } from '~/core/kit/TouchableView';

interface TestReportTagsProps<Key> {
  tags: readonly { key: Key; title: string }[];
  active: Key | undefined;
  onPress: (key: Key) => void;
}

/** A bar of chips, of which at most one is chosen. */
export function TestReportTags<Key>({ tags, active, onPress }: TestReportTagsProps<Key>) {
  const styles = useThemedStyles(tagStyles, []);
  return (
    <View style={styles.bar}>
      {tags.map(({ key, title }) => (
        <TouchableView
          key={title}
          role="radio"
          aria-checked={key === active}
          feedback="opacity"
          hitSlop={4}
          style={[styles.tag, key === active && styles.active]}
          onPress={() => onPress(key)}
        >
          <Text style={[styles.text, key === active && styles.activeText]}>{title}</Text>
        </TouchableView>
      ))}
    </View>
  );
}

const tagStyles = styleFactory(theme => ({
  bar: {
    flexDirection: 'row',
    gap: theme.h_spacing_sm,
    paddingHorizontal: theme.h_spacing_md,
    paddingVertical: theme.v_spacing_sm,
    borderBottomWidth: theme.border_width_sm,
    borderColor: theme.fill_disabled,
    backgroundColor: theme.fill_base,
  },
  tag: { flex: 1, height: 30, justifyContent: 'center', borderWidth: 1, borderColor: theme.border_color_base, borderRadius: 15 },
  active: { borderColor: theme.brand_primary, backgroundColor: theme.brand_primary },
  text: { textAlign: 'center', fontSize: theme.font_size_base - 1, color: theme.color_text_base },
  activeText: { color: 'white' },
}));
