import { useImperativeHandle, useRef, useState, type Ref } from 'react';
import {
  LayoutAnimation,
  Platform,
  TextInput,
  View,
  type StyleProp,
  type TextInputProps,
  type TextStyle,
  type ViewProps,
  type ViewStyle,
} from 'react-native';

import { Button } from './Button';
import { ThemedIcon, type BrandColor } from './Icon';
import { StyleSheet } from './StyleSheet';
import { styleFactory, useTheme, useThemedStyles } from './ThemeProvider';
import { TouchableView } from './TouchableView';

export interface SearchBarHandle {
  isFocused: () => boolean;
  /** Empties the field without telling anybody. */
  clear: () => void;
  focus: () => void;
  blur: () => void;
  /** Gives properties, the text among them, straight to the field without telling anybody. */
  setNativeProps: (props: TextInputProps & { text?: string }) => void;
}

export interface SearchBarProps extends Omit<ViewProps, 'ref' | 'children'> {
  value?: string;
  defaultValue?: string;
  placeholder?: string;
  onChangeText?: (text: string) => void;
  autoFocus?: boolean;
  /** The user submits from the keyboard; the event carries the text. */
  onSearch?: TextInputProps['onSubmitEditing'];
  onCancel?: () => void;
  /** "auto": while the field is focused or holds text. */
  showCancelButton?: boolean | 'always' | 'auto';
  disabled?: boolean;
  textInputStyle?: StyleProp<TextStyle>;
  searchIconStyle?: StyleProp<TextStyle>;
  noBorder?: boolean;
  cancelButtonColor?: BrandColor;
  cancelButtonText?: string;
  clearButtonMode?: 'never' | 'while-editing' | 'unless-editing' | 'always';
  ref?: Ref<SearchBarHandle>;
}

export function SearchBar({
  value,
  defaultValue = '',
  placeholder = '搜索',
  onChangeText,
  autoFocus,
  onSearch,
  onCancel,
  showCancelButton = 'auto',
  disabled = false,
  textInputStyle,
  searchIconStyle,
  noBorder,
  cancelButtonColor,
  cancelButtonText = '取消',
  clearButtonMode = 'never',
  style,
  ref,
  ...props
}: SearchBarProps) {
  const theme = useTheme();
  const styles = useThemedStyles(searchBarStyles, []);
  const input = useRef<TextInput>(null);
  const [focused, setFocused] = useState(false);
  const [typed, setTyped] = useState(defaultValue);
  // What was put into the field past its owner: it shows until the user types or the owner changes `value`.
  const [forced, setForced] = useState<string>();
  const [lastValue, setLastValue] = useState(value);
  if (lastValue !== value) {
    setLastValue(value);
    setForced(undefined);
  }
  const [fieldProps, setFieldProps] = useState<TextInputProps>();
  // Forced text does not count: nobody has been told of it.
  const isEmpty = !(value ?? typed);

  const [handle] = useState<SearchBarHandle>(() => ({
    isFocused: () => input.current?.isFocused() ?? false,
    clear: () => setForced(''),
    focus: () => input.current?.focus(),
    blur: () => input.current?.blur(),
    setNativeProps: ({ text, ...rest }) => {
      if (text !== undefined) setForced(text);
      setFieldProps(known => ({ ...known, ...rest }));
    },
  }));
  useImperativeHandle(ref, () => handle, [handle]);

  const changeText = (text: string) => {
    setForced(undefined);
    setTyped(text);
    onChangeText?.(text);
  };
  const changeFocus = (next: boolean) => {
    LayoutAnimation.configureNext(LayoutAnimation.Presets.easeInEaseOut);
    setFocused(next);
  };

  const showCancel = showCancelButton === true || showCancelButton === 'always' || (showCancelButton === 'auto' && (focused || !isEmpty));
  const showClear = !isEmpty && (clearButtonMode === 'always' || clearButtonMode === (focused ? 'while-editing' : 'unless-editing'));

  return (
    <View
      {...props}
      {...inBrowser.bar}
      style={StyleSheet.compose<ViewStyle>(styles.bar, !noBorder && styles.frame, !noBorder && showCancel && styles.openEnd, style)}
    >
      <TouchableView
        accessible={false}
        tabIndex={-1}
        feedback="none"
        hitSlop={noBorder ? undefined : frameMargin}
        onPress={() => (handle.isFocused() ? handle.blur() : handle.focus())}
        style={[styles.box, disabled && styles.untouchable]}
      >
        <ThemedIcon
          name="search_bar_icon"
          size={20}
          color={theme.color_icon_base}
          style={StyleSheet.compose(styles.icon, searchIconStyle)}
        />
        <TextInput
          ref={input}
          value={forced ?? value ?? typed}
          placeholder={placeholder}
          placeholderTextColor={theme.color_text_placeholder}
          autoFocus={autoFocus}
          editable={!disabled}
          returnKeyType="search"
          onChangeText={changeText}
          onSubmitEditing={onSearch}
          onFocus={() => changeFocus(true)}
          onBlur={() => changeFocus(false)}
          {...inBrowser.field}
          {...fieldProps}
          style={StyleSheet.compose(styles.field, focused || !isEmpty ? styles.wide : styles.narrow, textInputStyle)}
        />
        {showClear && (
          <TouchableView
            role="button"
            aria-label="清除"
            feedback="none"
            hitSlop={{ left: 8, right: 8, top: 5, bottom: 5 }}
            onPress={() => {
              handle.focus();
              handle.clear();
              setTyped('');
              onChangeText?.('');
            }}
          >
            <ThemedIcon name="search_bar_close_icon" size={18} color={theme.color_icon_base} />
          </TouchableView>
        )}
      </TouchableView>
      {showCancel && (
        <Button
          type="clear"
          size="small"
          color={cancelButtonColor}
          title={cancelButtonText}
          style={styles.cancel}
          onPress={() => {
            handle.blur();
            onCancel?.();
          }}
        />
      )}
    </View>
  );
}

// In a browser a press beside the field takes its focus, and with it the button that is being pressed;
// and a press on the field reaches the box as well.
const inBrowser =
  Platform.OS === 'web'
    ? {
        bar: { onMouseDown: (event: MouseEvent) => event.target instanceof HTMLInputElement || event.preventDefault() },
        field: { onClick: (event: MouseEvent) => event.stopPropagation() },
      }
    : {};

// The frame belongs to the box: a thumb need not hit a height of 28.
const frameMargin = { top: 8, bottom: 8 };

const searchBarStyles = styleFactory(theme => ({
  bar: { flexDirection: 'row', alignItems: 'stretch' },
  frame: { backgroundColor: theme.fill_grey, paddingHorizontal: theme.h_spacing_md, paddingVertical: theme.v_spacing_sm },
  openEnd: { paddingEnd: 0 },
  box: {
    flex: 1,
    height: 28,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: theme.h_spacing_sm,
    borderRadius: theme.radius_md,
    backgroundColor: theme.fill_base,
  },
  untouchable: { pointerEvents: 'none' },
  icon: { marginEnd: theme.h_spacing_sm },
  // Browsers would lay the box's touch margin over it.
  field: {
    position: 'relative',
    paddingVertical: 0,
    fontSize: theme.font_size_base,
    color: theme.color_text_base,
    ...({ outlineStyle: 'none' } as object),
  },
  wide: { flex: 1, minWidth: 0 },
  // A browser's field is else wider than its placeholder.
  narrow: { flexShrink: 1, minWidth: 0, ...({ fieldSizing: 'content' } as object) },
  // No higher than the box: the bar keeps its height when the button comes and goes.
  cancel: { alignSelf: 'center', minHeight: 28, paddingVertical: 0, marginStart: theme.h_spacing_md },
}));
