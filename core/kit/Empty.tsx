import { useEffect, type ReactNode } from 'react';
import {
  ActivityIndicator,
  Image,
  Pressable,
  Text,
  View,
  type GestureResponderEvent,
  type ImageSourcePropType,
  type PressableProps,
  type StyleProp,
  type ViewStyle,
} from 'react-native';

import { sceneChanged } from '~/core/device/secondTap';
import { getPrettyErrorMessage, setErrorNotified } from '~/core/errors/errorWording';

import { Button } from './Button';
import { StyleSheet } from './StyleSheet';
import { styleFactory, useTheme, useThemedStyles } from './ThemeProvider';

export interface EmptyProps extends Omit<PressableProps, 'style' | 'children'> {
  image?: ImageSourcePropType;
  title?: string;
  /** Shown when there is nothing to load and nothing has failed. */
  text?: string;
  error?: unknown;
  baseErrorMessage?: string;
  loading?: boolean;
  onRetry?: () => void;
  retry?: boolean;
  /** Shows text, error and spinner together when false. */
  singleContent?: boolean;
  /** Covers its parent. */
  overlay?: boolean;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/** Stands in for content that is loading, failed to load or does not exist. */
export function Empty({
  image,
  title,
  text,
  error,
  baseErrorMessage,
  loading = false,
  onRetry,
  retry = onRetry !== undefined && !loading,
  singleContent = true,
  overlay = false,
  onPress,
  style,
  children,
  ...props
}: EmptyProps) {
  const theme = useTheme();
  const styles = useThemedStyles(emptyStyles, []);
  // Whoever reads it here needs no toast.
  useEffect(() => setErrorNotified(error), [error]);

  const showText = !singleContent || (!loading && !error);
  const showError = !singleContent || !loading;
  const Area = onPress ? Pressable : View;
  /** What loads comes under the finger that has tried again. */
  const pressOnce = (press?: EmptyProps['onPress']) =>
    press &&
    ((event: GestureResponderEvent) => {
      sceneChanged();
      press(event);
    });
  return (
    <Area
      {...props}
      onPress={pressOnce(onPress)}
      style={StyleSheet.compose<ViewStyle>(styles.area, overlay ? styles.overlay : styles.inline, style)}
    >
      {image !== undefined && <Image source={image} style={styles.piece} />}
      {title ? <Text style={[styles.piece, styles.title]}>{title}</Text> : null}
      {showText && text ? <Text style={[styles.piece, styles.text]}>{text}</Text> : null}
      {showError && error ? <Text style={[styles.piece, styles.text]}>{getPrettyErrorMessage(error, baseErrorMessage)}</Text> : null}
      {loading && <ActivityIndicator size="small" color={theme.brand_primary} style={styles.piece} />}
      {retry && <Button type="clear" size="small" title="重试" onPress={pressOnce(() => onRetry?.())} />}
      {children}
    </Area>
  );
}

const emptyStyles = styleFactory(theme => ({
  area: { alignItems: 'center', justifyContent: 'center', backgroundColor: theme.fill_base },
  inline: { alignSelf: 'stretch', flexGrow: 1, flexShrink: 1, minHeight: 160 },
  overlay: StyleSheet.absoluteFill,
  piece: { marginBottom: theme.v_spacing_md },
  title: { paddingHorizontal: theme.h_spacing_lg, fontSize: theme.font_size_heading, color: theme.color_text_caption, textAlign: 'center' },
  text: {
    paddingHorizontal: theme.h_spacing_lg,
    fontSize: theme.font_size_base,
    color: theme.color_text_base,
    textAlign: 'center',
  },
}));
