import { useIsFocused } from 'expo-router/react-navigation';
import { useEffect, type ReactNode } from 'react';
import { Animated, ScrollView, View } from 'react-native';

import { usePanel } from '~/core/device/back';
import { FormRows, type Row } from '~/core/fields/FormRows';
import { AutoOffsetKeyboardAvoidingView } from '~/core/kit/AutoOffsetKeyboardAvoidingView';
import { Button } from '~/core/kit/Button';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { styleFactory, useTheme, useThemedStyles } from '~/core/kit/ThemeProvider';
import { TouchableView } from '~/core/kit/TouchableView';
import { Overlay } from '~/core/state/Overlay';
import { useConstant } from '~/core/tools/reactHooks';

/** The rows of the dialog, over the fields that a line has for them. */
export const abnormalRows = (description: string, harm: string, advice: string, photos: string): Row[] => [
  { label: '异常描述：', name: description, placeholder: '请输入' },
  { label: '缺陷危害：', name: harm, placeholder: '请输入' },
  { label: '处理建议：', name: advice, placeholder: '请输入' },
  { name: photos, control: 'images', mediaType: 'image', maxLength: 5 },
];

interface AbnormalDialogProps {
  /** The path of the item in the form around. */
  at: string;
  rows: readonly Row[];
  onClose: () => void;
  /** Stands below the rows. */
  children?: ReactNode;
}

/** Takes what is wrong with an item. While another screen lies above its own it hides. */
export function AbnormalDialog({ at, rows, onClose, children }: AbnormalDialogProps) {
  const theme = useTheme();
  const styles = useThemedStyles(dialogStyles, []);
  const isFocused = useIsFocused();
  usePanel(true, onClose);

  const opacity = useConstant(() => new Animated.Value(0));
  useEffect(() => Animated.timing(opacity, { toValue: 1, duration: 150, useNativeDriver: false }).start(), [opacity]);

  return (
    <Overlay>
      <Animated.View style={[styles.shade, { opacity }, !isFocused && styles.hidden]}>
        <AutoOffsetKeyboardAvoidingView behavior="padding" style={styles.centre}>
          <View role="dialog" aria-modal style={styles.box}>
            <TouchableView role="button" aria-label="关闭" feedback="opacity" onPress={onClose} style={styles.cross}>
              <LegacyIonicons name="ios-close" size={30} color={theme.color_text_secondary} />
            </TouchableView>
            <ScrollView keyboardShouldPersistTaps="handled">
              <FormRows at={at} rows={rows} />
              {children}
            </ScrollView>
            <Button title="确定" onPress={onClose} style={styles.confirm} />
          </View>
        </AutoOffsetKeyboardAvoidingView>
      </Animated.View>
    </Overlay>
  );
}

const dialogStyles = styleFactory(theme => ({
  shade: { ...StyleSheet.absoluteFillObject, backgroundColor: 'rgba(0, 0, 0, 0.4)' },
  hidden: { display: 'none' },
  centre: { flex: 1, justifyContent: 'center' },
  box: { flexShrink: 1, margin: theme.v_spacing_xl, overflow: 'hidden', borderRadius: theme.radius_lg, backgroundColor: theme.fill_base },
  cross: { alignSelf: 'flex-end', alignItems: 'center', justifyContent: 'center', width: 44, height: 40 },
  confirm: { margin: theme.h_spacing_lg },
}));
