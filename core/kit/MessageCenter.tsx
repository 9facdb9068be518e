import { useEffect, useImperativeHandle, useRef, useState, type ReactNode, type Ref } from 'react';
import { ActivityIndicator, LayoutAnimation, Text, View } from 'react-native';

import { Icon, ThemedIcon } from './Icon';
import { messageEmitter, type ToastRequest } from './Messager';
import { StyleSheet } from './StyleSheet';
import { styleFactory, useTheme, useThemedStyles } from './ThemeProvider';

interface Notice {
  key: string;
  content: ReactNode;
  /** Milliseconds; 0 for a notice that stays. */
  duration: number;
  onClose?: () => void;
}

export interface NoticeDispatcherHandle {
  notify: (notice: Notice) => void;
  close: (key: string) => void;
}

const animateNextLayout = () => LayoutAnimation.configureNext(LayoutAnimation.Presets.easeInEaseOut);

/** Shows notices one below the other, one for each key, and closes each when its time is up. */
export function NoticeDispatcher({ ref }: { ref: Ref<NoticeDispatcherHandle> }) {
  const [shown, setShown] = useState<Pick<Notice, 'key' | 'content'>[]>([]);
  const open = useRef(new Map<string, { timeout?: ReturnType<typeof setTimeout>; onClose?: () => void }>());

  useEffect(() => {
    const { current } = open;
    return () => current.forEach(({ timeout }) => clearTimeout(timeout));
  }, []);

  useImperativeHandle(ref, () => {
    const close = (key: string) => {
      animateNextLayout();
      setShown(list => list.filter(notice => notice.key !== key));
      const closing = open.current.get(key);
      open.current.delete(key);
      clearTimeout(closing?.timeout);
      closing?.onClose?.();
    };
    const notify = ({ key, content, duration, onClose }: Notice) => {
      clearTimeout(open.current.get(key)?.timeout);
      open.current.set(key, { timeout: duration > 0 ? setTimeout(close, duration, key) : undefined, onClose });
      animateNextLayout();
      setShown(list =>
        list.some(notice => notice.key === key)
          ? list.map(notice => (notice.key === key ? { key, content } : notice))
          : [...list, { key, content }],
      );
    };
    return { notify, close };
  }, []);

  return shown.map(({ key, content }) => <View key={key}>{content}</View>);
}

const stockIcons = {
  warn: ['message_icon_warn', 'warning'],
  error: ['message_icon_error', 'error'],
  success: ['message_icon_success', 'success'],
} as const;

export function Message({ text, type, icon }: Pick<ToastRequest, 'text' | 'type' | 'icon'>) {
  const styles = useThemedStyles(messageStyles, []);
  const theme = useTheme();
  const [stock, color] = (type && type in stockIcons && stockIcons[type as keyof typeof stockIcons]) || [];
  return (
    <View style={styles.card} role={type === 'error' || type === 'warn' ? 'alert' : 'status'}>
      {type === 'loading' && <ActivityIndicator size="small" color={theme.brand_primary} style={styles.icon} />}
      {icon ? (
        <Icon {...icon} style={StyleSheet.compose(styles.icon, icon.style)} />
      ) : (
        stock && <ThemedIcon name={stock} color={color} size="sm" style={styles.icon} />
      )}
      <Text style={styles.text}>{text}</Text>
    </View>
  );
}

/** Draws what `Messager` is told to show, above everything and out of reach of touches. */
export function MessageCenter() {
  const styles = useThemedStyles(centerStyles, []);
  const dispatcher = useRef<NoticeDispatcherHandle>(null);

  useEffect(
    () =>
      messageEmitter.subscribe(event => {
        if (event.type === 'close') return dispatcher.current?.close(event.payload);
        const { key, duration, onClose, text, type, icon } = event.payload;
        dispatcher.current?.notify({ key, duration, onClose, content: <Message text={text} type={type} icon={icon} /> });
      }),
    [],
  );

  return (
    <View style={styles.center}>
      <NoticeDispatcher ref={dispatcher} />
    </View>
  );
}

const centerStyles = styleFactory(theme => ({
  center: {
    ...StyleSheet.absoluteFill,
    pointerEvents: 'none',
    // Dialogs and sheets are raised too.
    zIndex: 10002,
    elevation: 100,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: theme.h_spacing_lg,
    paddingVertical: theme.v_spacing_md,
  },
}));

const messageStyles = styleFactory(theme => ({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    marginVertical: theme.v_spacing_sm,
    marginHorizontal: theme.h_spacing_sm,
    paddingVertical: theme.v_spacing_sm,
    paddingHorizontal: theme.h_spacing_sm,
    borderRadius: theme.radius_md,
    backgroundColor: theme.fill_base,
    shadowColor: 'black',
    shadowOpacity: 0.2,
    shadowOffset: { width: 1, height: 1 },
    shadowRadius: 7,
    elevation: 2,
  },
  icon: { marginEnd: theme.h_spacing_sm },
  // A browser breaks a long address or code only when told to.
  text: { flexShrink: 1, fontSize: theme.font_size_base, color: theme.color_text_base, ...({ overflowWrap: 'anywhere' } as object) },
}));
