import { Children, type ComponentType, type ReactNode } from 'react';
import {
  ActivityIndicator,
  Image,
  Text,
  View,
  type ImageProps,
  type ImageSourcePropType,
  type ImageStyle,
  type SwitchProps,
  type TextProps,
  type TextStyle,
  type ViewProps,
  type ViewStyle,
} from 'react-native';

import { Icon, type ArrowProps, type IconDescriptor } from './Icon';
import { drawPiece, type Piece } from './pieces';
import { StyleSheet } from './StyleSheet';
import { Switch } from './Switch';
import { styleFactory, useTheme, useThemedStyles } from './ThemeProvider';
import { TouchableView, type TouchableViewProps } from './TouchableView';

export interface ListItemLeftProps {
  image?: ImageProps;
  icon?: IconDescriptor;
  /** True for a square box of 35, a number for one of that size, false for the natural size. */
  fixed?: boolean | number;
}

function Left({ image, icon, fixed }: ListItemLeftProps) {
  const theme = useTheme();
  const styles = useThemedStyles(itemStyles, []);
  const side = fixed === true ? 35 : fixed;
  return (
    <>
      {image && (
        <Image
          resizeMode="center"
          {...image}
          style={StyleSheet.compose<ImageStyle>(
            styles.piece,
            side !== undefined && side !== false && { width: side, height: side },
            image.style,
          )}
        />
      )}
      {icon && (
        <Icon
          size="md"
          color={theme.brand_primary}
          {...icon}
          style={StyleSheet.compose<TextStyle>(
            styles.piece,
            side !== undefined && side !== false && { width: side, height: side, lineHeight: side },
            icon.style,
          )}
        />
      )}
    </>
  );
}

export interface ListItemContentProps extends Omit<ViewProps, 'children'> {
  title?: ReactNode;
  titleProps?: TextProps;
  subTitle?: ReactNode;
  subTitleProps?: TextProps;
  /** Lets title and subtitle wrap. */
  mutipleLine?: boolean;
}

function Content({ title, titleProps, subTitle, subTitleProps, mutipleLine, style, ...props }: ListItemContentProps) {
  const styles = useThemedStyles(itemStyles, []);
  const numberOfLines = mutipleLine ? undefined : 1;
  return (
    <View {...props} style={StyleSheet.compose<ViewStyle>(styles.content, style)}>
      {title != null && (
        <Text numberOfLines={numberOfLines} {...titleProps} style={StyleSheet.compose(styles.title, titleProps?.style)}>
          {title}
        </Text>
      )}
      {subTitle != null && (
        <Text
          numberOfLines={numberOfLines}
          {...subTitleProps}
          style={StyleSheet.compose(styles.subTitle, title != null && styles.belowTitle, subTitleProps?.style)}
        >
          {subTitle}
        </Text>
      )}
    </View>
  );
}

export interface ListItemRightProps {
  arrow?: boolean | ArrowProps['direction'];
  icon?: IconDescriptor;
  switch?: SwitchProps;
  loading?: boolean;
  disabled?: boolean;
}

function Right({ arrow, icon, switch: toggle, loading, disabled }: ListItemRightProps) {
  const theme = useTheme();
  const { piece } = useThemedStyles(itemStyles, []);
  return (
    <>
      {toggle && <Switch disabled={disabled} {...toggle} style={StyleSheet.compose<ViewStyle>(piece, toggle.style)} />}
      {loading && <ActivityIndicator size="small" color={theme.color_icon_base} style={piece} />}
      {icon && <Icon size="md" {...icon} style={StyleSheet.compose(piece, icon.style)} />}
      {arrow && <Icon.Arrow size="md" direction={arrow === true ? 'forward' : arrow} style={piece} />}
    </>
  );
}

/** A word or two, such as a state. */
const isShort = (extra?: string, children?: ReactNode) => children == null && extra != null && extra.length <= 6;

/** What a row draws in one of its places: the caller's element or component, else what the caller renders, else its own. */
const slot = <P extends object>(
  given: Piece<P> | undefined,
  render: ((props: P) => ReactNode) | undefined,
  Own: ComponentType<P>,
  props: P,
) => drawPiece(given, props) ?? (render ? render(props) : <Own {...props} />);

export interface ListItemProps
  extends
    Omit<TouchableViewProps, 'children' | 'disabled'>,
    Pick<ListItemContentProps, 'title' | 'subTitle' | 'mutipleLine'>,
    Pick<ListItemRightProps, 'arrow' | 'switch' | 'loading' | 'disabled'> {
  leftImage?: ImageSourcePropType;
  leftIcon?: IconDescriptor;
  leftFixed?: boolean | number;
  LeftComponent?: Piece<ListItemLeftProps>;
  renderLeft?: (props: ListItemLeftProps) => ReactNode;
  ContentComponent?: Piece<ListItemContentProps>;
  renderContent?: (props: ListItemContentProps) => ReactNode;
  rightIcon?: IconDescriptor;
  RightComponent?: Piece<ListItemRightProps>;
  renderRight?: (props: ListItemRightProps) => ReactNode;
  extra?: string;
  children?: ReactNode;
  divider?: boolean | 'top' | 'bottom' | 'both';
}

/** A row of four places: left, content, extra and right. */
export function ListItem({
  leftImage,
  leftIcon,
  leftFixed = true,
  LeftComponent,
  renderLeft,
  title,
  subTitle,
  mutipleLine,
  ContentComponent,
  renderContent,
  extra,
  children,
  arrow,
  rightIcon,
  switch: toggle,
  loading,
  RightComponent,
  renderRight,
  divider,
  disabled,
  style,
  ...props
}: ListItemProps) {
  const styles = useThemedStyles(itemStyles, []);
  const image = leftImage === undefined ? undefined : { source: leftImage };
  return (
    <TouchableView
      {...props}
      disabled={disabled}
      style={StyleSheet.compose<ViewStyle>(
        styles.row,
        (divider === 'top' || divider === 'both') && styles.lineAbove,
        (divider === true || divider === 'bottom' || divider === 'both') && styles.lineBelow,
        style,
      )}
    >
      {slot(LeftComponent, renderLeft, Left, { image, icon: leftIcon, fixed: leftFixed })}
      {slot(ContentComponent, renderContent, Content, { title, subTitle, mutipleLine })}
      <View
        style={[styles.extra, (extra != null || children != null) && (isShort(extra, children) ? styles.extraShort : styles.extraGiven)]}
      >
        {Children.map([extra, children], child =>
          typeof child === 'string' || typeof child === 'number' ? <Text style={styles.caption}>{child}</Text> : child,
        )}
      </View>
      {slot(RightComponent, renderRight, Right, { arrow, icon: rightIcon, switch: toggle, loading, disabled })}
    </TouchableView>
  );
}

ListItem.Left = Left;
ListItem.Content = Content;
ListItem.Right = Right;

const itemStyles = styleFactory(theme => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: theme.list_item_height,
    paddingHorizontal: theme.h_spacing_md,
    paddingVertical: theme.v_spacing_md,
    backgroundColor: theme.fill_base,
    borderColor: theme.border_color_base,
  },
  lineAbove: { borderTopWidth: StyleSheet.hairlineWidth },
  lineBelow: { borderBottomWidth: StyleSheet.hairlineWidth },
  piece: { alignSelf: 'center', marginHorizontal: theme.h_spacing_sm },
  content: { flexShrink: 1, minWidth: 0, justifyContent: 'center' },
  title: { marginHorizontal: theme.h_spacing_sm, fontSize: theme.font_size_heading, color: theme.color_text_base },
  subTitle: { marginHorizontal: theme.h_spacing_sm, fontSize: theme.font_size_subhead, color: theme.color_text_caption },
  belowTitle: { marginTop: theme.v_spacing_sm },
  extra: { flexGrow: 1, flexShrink: 1, flexDirection: 'row', alignSelf: 'stretch', alignItems: 'center', justifyContent: 'flex-end' },
  // Of two long texts the title keeps more; a short one is not cut for a long one's sake.
  extraShort: { flexShrink: 0 },
  extraGiven: { flexShrink: 10000, minWidth: '35%' },
  caption: {
    flexShrink: 1,
    minWidth: 0,
    marginHorizontal: theme.h_spacing_sm,
    fontSize: theme.font_size_caption_sm,
    color: theme.color_text_caption,
  },
}));
