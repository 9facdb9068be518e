/*
 * Lays out one list record as a card: a header with titles and a tag, a content line, the caller's
 * children and a footer. The content line and the footer vanish when they have nothing to show.
 * The tag may come as text, as properties or as a ready element, and one component sorts these
 * out. The parts share the style factory at the end, where some margins cancel others, so they
 * have to be changed together.
 */
import { isValidElement, type ReactElement, type ReactNode } from 'react';
import { Image, Text, View, type ImageSourcePropType, type StyleProp, type TextStyle, type ViewProps, type ViewStyle } from 'react-native';

import { Flag, type FlagProps } from './Flag';
import { Icon } from './Icon';
import { LegacyIonicons } from './icons/LegacyIonicons';
import { StyleSheet } from './StyleSheet';
import { styleFactory, useTheme, useThemedStyles } from './ThemeProvider';
import { TouchableView, type TouchableViewProps } from './TouchableView';

/**
 * Zero counts as given, so a content of 0 is shown where a plain truth test would drop it.
 */
const given = (node: ReactNode) => node != null && node !== false && node !== '';

export interface ContentLineProps extends ViewProps {
  value?: ReactNode;
  extra?: ReactNode;
  /** Draws the value in the secondary colour. */
  secondary?: boolean;
}

/** One line of a card; without value and extra it draws nothing. */
function ContentLine({ value, extra, secondary, style, children, ...props }: ContentLineProps) {
  const styles = useThemedStyles(cardStyles, []);
  // Stands after the hook, which must run on every render. Children alone do not make a line: they
  // go with it.
  if (!given(value) && !given(extra)) return null;
  return (
    <View {...props} style={StyleSheet.compose<ViewStyle>(styles.line, style)}>
      <Text style={[styles.value, secondary && styles.secondary]}>{value}</Text>
      {given(extra) && <Text style={styles.extra}>{extra}</Text>}
      {children}
    </View>
  );
}

export interface FlagTagProps extends Omit<FlagProps, 'children'> {
  text?: ReactNode;
}

/**
 * Takes its text as a prop, which lets `CardTag` spread a plain `{ text, color }` object into it.
 */
function FlagTag({ text, style, ...props }: FlagTagProps) {
  const styles = useThemedStyles(cardStyles, []);
  return (
    <Flag {...props} style={StyleSheet.compose<ViewStyle>(styles.flag, style)}>
      {text}
    </Flag>
  );
}

export interface ImageTagProps extends ViewProps {
  image: ImageSourcePropType;
  text?: ReactNode;
  textStyle?: StyleProp<TextStyle>;
}

function ImageTag({ image, text, textStyle, style, ...props }: ImageTagProps) {
  const styles = useThemedStyles(cardStyles, []);
  return (
    <View {...props} style={StyleSheet.compose<ViewStyle>(styles.imageTag, style)}>
      <Image source={image} />
      {given(text) && <Text style={StyleSheet.compose(styles.imageText, textStyle)}>{text}</Text>}
    </View>
  );
}

function LocationFooter({ onPress }: { onPress?: () => void }) {
  const theme = useTheme();
  const styles = useThemedStyles(cardStyles, []);
  return (
    <TouchableView role="button" feedback="opacity" hitSlop={12} onPress={onPress} style={styles.locate}>
      <Icon type={LegacyIonicons} name="ios-navigate" size={18} color={theme.brand_primary} />
      <Text style={styles.locateText}>定位</Text>
    </TouchableView>
  );
}

type CardTagProps = Pick<SimpleListItemProps, 'tag'>;

/**
 * The order of the tests matters. A React element is an object too, so it must be caught before
 * the `in` test, or its inner fields would be spread into a flag. `typeof null` is 'object' as
 * well, and `in` throws on null. So 'New' and `{ text, color }` become flags, `{ image, text }` an
 * image tag, and '' nothing.
 */
function CardTag({ tag }: CardTagProps) {
  if (typeof tag === 'string') return tag ? <FlagTag text={tag} /> : null;
  if (isValidElement(tag)) return tag;
  if (typeof tag !== 'object' || tag === null) return null;
  return 'image' in tag ? <ImageTag {...tag} /> : <FlagTag {...tag} />;
}

export interface SimpleListItemProps extends TouchableViewProps {
  title?: ReactNode;
  titleStyle?: StyleProp<TextStyle>;
  subTitle?: ReactNode;
  subTitleStyle?: StyleProp<TextStyle>;
  /** The subtitle stands above the title. */
  titleReverse?: boolean;
  titleContainerStyle?: StyleProp<ViewStyle>;
  headerLeft?: ReactNode;
  tag?: string | ReactElement | Pick<ImageTagProps, 'image' | 'text'> | Pick<FlagTagProps, 'text' | 'color'> | null;
  content?: ReactNode;
  contentExtra?: ReactNode;
  footer?: ReactNode;
  footerExtra?: ReactNode;
  /**
   * Puts the locate button in the place of `footerExtra`, and brings up the footer even when
   * `footer` is empty.
   */
  locateFooter?: boolean;
  onLocate?: () => void;
  /** The card's index in its list, which spaces the cards evenly. */
  indexSpacing?: number;
  /**
   * Overrides what `indexSpacing` implies. By default index 0 gives 'first', with a margin above
   * as well as below, index 3 gives true, with no margin above, and no index gives false.
   * Neighbours thus have one gap between them, not two.
   */
  spacing?: 'first' | boolean;
  /**
   * Picks the style entry of the same name, so a new mode needs a key in `cardStyles`.
   */
  mode?: 'block' | 'flat';
}

/** A record of a list as a card: title, flag, lines of content and a footer. */
export function SimpleListItem({
  title,
  titleStyle,
  subTitle,
  subTitleStyle,
  titleReverse = false,
  titleContainerStyle,
  headerLeft,
  tag,
  content,
  contentExtra,
  footer,
  footerExtra,
  locateFooter = false,
  onLocate,
  indexSpacing,
  spacing = indexSpacing === 0 ? 'first' : indexSpacing !== undefined,
  mode = 'block',
  style,
  children,
  ...props
}: SimpleListItemProps) {
  const styles = useThemedStyles(cardStyles, []);
  // Built anew on each render, so the `reverse` below may work in place; the keys let React match
  // the texts when their order flips. The subtitle's margin changes sides with the order, to lie
  // between it and the title.
  const titles = [
    <Text key="title" style={StyleSheet.compose(styles.title, titleStyle)}>
      {title}
    </Text>,
    given(subTitle) && (
      <Text key="subTitle" style={StyleSheet.compose(styles.subTitle, titleReverse ? styles.aboveTitle : styles.belowTitle, subTitleStyle)}>
        {subTitle}
      </Text>
    ),
  ];
  // The string 'first' is truthy, so the first card gets `spaced` and `first` together. The
  // caller's style comes last and wins.
  return (
    <TouchableView
      {...props}
      style={StyleSheet.compose<ViewStyle>(styles.card, styles[mode], spacing && styles.spaced, spacing === 'first' && styles.first, style)}
    >
      <View style={styles.header}>
        {headerLeft}
        <View style={StyleSheet.compose<ViewStyle>(styles.titles, titleContainerStyle)}>{titleReverse ? titles.reverse() : titles}</View>
        <CardTag tag={tag} />
      </View>
      <ContentLine value={content} extra={contentExtra} />
      {children}
      {(given(footer) || given(footerExtra) || locateFooter) && (
        <View style={styles.footer}>
          <Text style={[styles.footerText, styles.footerStart]}>{footer}</Text>
          {locateFooter ? (
            <LocationFooter onPress={onLocate} />
          ) : (
            given(footerExtra) && <Text style={[styles.footerText, styles.footerEnd]}>{footerExtra}</Text>
          )}
        </View>
      )}
    </TouchableView>
  );
}

// Attached for use by callers: lines passed as children land between the content and the footer.
SimpleListItem.ContentLine = ContentLine;
SimpleListItem.FlagTag = FlagTag;
SimpleListItem.ImageTag = ImageTag;

const cardStyles = styleFactory(theme => {
  // Every line ends with the small spacing, which makes the inset below the last one whole.
  const bottom = theme.v_spacing_md - theme.v_spacing_sm;
  // `bottom` serves twice with opposite signs: as the card's lower padding, and as the footer's
  // negative margin, which takes the footer down to the card's edge. With spacings of, say, 10 and
  // 6 it is 4: a last line ends 6 + 4 = 10 above the edge, a footer 4 - 4 = 0.
  return {
    card: { paddingTop: theme.v_spacing_md, paddingBottom: bottom, backgroundColor: theme.fill_base },
    block: {
      borderRadius: theme.radius_lg,
      shadowColor: 'black',
      shadowOpacity: 0.1,
      shadowOffset: { width: 2, height: 2 },
      shadowRadius: 2,
      elevation: 2,
    },
    flat: { borderBottomWidth: theme.border_width_sm, borderColor: theme.border_color_base },
    spaced: { marginHorizontal: theme.h_spacing_sm, marginBottom: theme.v_spacing_sm },
    first: { marginTop: theme.v_spacing_sm },

    header: { flexDirection: 'row', alignItems: 'flex-start', marginBottom: theme.v_spacing_sm, paddingHorizontal: theme.h_spacing_md },
    titles: { flex: 1 },
    title: { fontSize: theme.font_size_caption, fontWeight: 'bold', color: theme.color_text_base },
    subTitle: { fontSize: theme.font_size_caption_sm, color: theme.color_text_base },
    belowTitle: { marginTop: theme.v_spacing_sm },
    aboveTitle: { marginBottom: theme.v_spacing_md },
    // Reaches the card's edge across the header's inset.
    flag: { alignSelf: 'flex-start', maxWidth: '50%', marginStart: theme.h_spacing_sm, marginEnd: -theme.h_spacing_md },
    imageTag: { alignSelf: 'flex-start', alignItems: 'center', marginStart: theme.h_spacing_sm },
    imageText: { marginTop: theme.v_spacing_md, fontSize: theme.font_size_base, color: theme.color_text_secondary },

    line: { flexDirection: 'row', alignItems: 'center', marginBottom: theme.v_spacing_sm, paddingHorizontal: theme.h_spacing_md },
    value: { flex: 1, minWidth: 0, fontSize: theme.font_size_base, color: theme.color_text_base },
    secondary: { color: theme.color_text_secondary },
    extra: { maxWidth: '50%', marginStart: theme.h_spacing_sm, fontSize: theme.font_size_base - 1, color: theme.color_text_secondary },

    footer: {
      flexDirection: 'row',
      alignItems: 'center',
      marginBottom: -bottom,
      paddingHorizontal: theme.h_spacing_md,
      paddingVertical: theme.v_spacing_md,
      borderTopWidth: theme.border_width_sm,
      borderColor: theme.border_color_base,
    },
    footerText: { fontSize: theme.font_size_base, color: theme.color_text_base },
    footerStart: { flex: 1, minWidth: 0 },
    footerEnd: { maxWidth: '50%', marginStart: theme.h_spacing_sm },
    locate: { flexDirection: 'row', alignItems: 'center' },
    locateText: { marginStart: theme.h_spacing_md, fontSize: theme.font_size_base, color: theme.color_text_base },
  };
});
