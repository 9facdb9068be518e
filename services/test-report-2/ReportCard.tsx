/*
 * Draws a report or sub-report as a card that opens on a tap: title, tag and menu in the head,
 * labelled facts and an optional footer below. What the card does not use itself, the subject and
 * the entries, goes on to `CardMenu` untouched.
 */
import { Text, View } from 'react-native';

import { Divider } from '~/core/kit/Divider';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { TouchableView } from '~/core/kit/TouchableView';

import { CardMenu, type CardMenuProps } from './CardMenu';
import { ACCENT } from './looks';

/**
 * Record fields may be missing, so the card accepts null and undefined for all that it shows.
 */
type Words = string | null | undefined;

interface ReportCardProps extends CardMenuProps {
  /**
   * Serves as the menu's key: when it changes, a new `CardMenu` starts, closed and not busy.
   */
  uuid: Words;
  title: Words;
  /**
   * An empty tag, like an empty footer, is left out altogether; the explicit `null` in its place
   * matters, since React Native does not allow a bare string outside a `Text`.
   */
  tag: Words;
  /** By their labels. */
  facts: Record<string, Words>;
  footer?: Words;
  onPress: () => void;
}

/** A report or a sub-report in its list. */
export function ReportCard({ uuid, title, tag, facts, footer, onPress, ...menu }: ReportCardProps) {
  const styles = useThemedStyles(cardStyles, []);
  return (
    <TouchableView style={styles.card} onPress={onPress}>
      <View style={styles.head}>
        <View style={styles.naming}>
          <Text style={styles.title}>{title}</Text>
          {tag ? (
            <Text numberOfLines={1} style={styles.tag}>
              {tag}
            </Text>
          ) : null}
        </View>
        {/* A list hands a card on to another record, but not the write that is under way. */}
        <CardMenu key={uuid} {...menu} />
      </View>
      <View style={styles.body}>
        {Object.entries(facts).map(([label, fact]) => (
          <Text key={label} style={styles.fact}>
            <Text style={styles.label}>{label}: </Text>
            {fact}
          </Text>
        ))}
        {footer ? (
          <>
            <Divider />
            <Text style={styles.footer}>{footer}</Text>
          </>
        ) : null}
      </View>
    </TouchableView>
  );
}

/**
 * The title may shrink and wrap, while the tag stays on one line within half the width, so neither
 * pushes the menu out. The head is padded only at its start, as the menu's button brings padding
 * of its own.
 */
const cardStyles = styleFactory(theme => ({
  card: {
    marginHorizontal: theme.h_spacing_sm,
    marginTop: theme.v_spacing_sm,
    borderRadius: theme.radius_lg,
    backgroundColor: theme.fill_base,
  },
  head: { flexDirection: 'row', alignItems: 'center', paddingStart: theme.h_spacing_md },
  naming: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: theme.h_spacing_sm },
  title: { flexShrink: 1, fontSize: theme.font_size_caption, fontWeight: 'bold', color: theme.color_text_base },
  tag: {
    maxWidth: '50%',
    paddingHorizontal: 6,
    paddingVertical: 1,
    borderRadius: theme.radius_sm,
    fontSize: theme.font_size_caption_sm,
    color: ACCENT,
    backgroundColor: '#E7F1FE',
  },
  body: { gap: theme.v_spacing_sm, paddingHorizontal: theme.h_spacing_md, paddingBottom: theme.v_spacing_md },
  fact: { fontSize: theme.font_size_base, color: theme.color_text_base },
  label: { color: theme.color_text_caption },
  footer: { fontSize: theme.font_size_caption_sm, color: theme.color_text_caption },
}));
