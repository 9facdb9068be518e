/*
 * Records while a finger holds the bar and hands the recognised words to onRecognize. The touch
 * handlers only steer the recognizer from useSpeechRecognizer; the state it returns picks the
 * texts, the mask and whether the level bars are drawn. A release near the starting point sends
 * the recording on, one farther up drops it. The content stays mounted below the layer throughout.
 */
import { useEffect, useRef, type ReactNode } from 'react';
import { Platform, Text, View, type GestureResponderEvent, type ViewProps, type ViewStyle } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';

import type { Recording } from '~/core/device/microphone';
import { AutoOffsetKeyboardAvoidingView } from '~/core/kit/AutoOffsetKeyboardAvoidingView';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { Messager } from '~/core/kit/Messager';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { styleFactory, useTheme, useThemedStyles } from '~/core/kit/ThemeProvider';
import { useKeyboardShowing } from '~/core/kit/useKeyboardShowing';
import { useChangeEffect } from '~/core/tools/reactHooks';

import type { RecognitionParams } from './asr';
import type { SpeechState } from './speechRecognize';
import { useSpeechRecognizer } from './useSpeechRecognizer';
import { VocalPrinter, type VocalPrinterHandle } from './VocalPrinter';

export interface SpeechRecognizerOverlayerProps extends ViewProps {
  /** Gets what was said, which may be nothing, as a finished search. */
  onRecognize: (text: string, submitted: true) => void;
  /** What is searched for now. Whoever types while his words are on their way has given them up. */
  searchText?: string;
  /** Asked at the start of each hold for further parameters of the recognition. */
  onStartRecognizer?: () => RecognitionParams | undefined;
  /**
   * Takes away the bar alone; the content stays, and so does the mask of a recognition that still
   * runs.
   */
  hide?: boolean;
  /** The microphone bar comes and goes with the keyboard. */
  hideFollowKeyboard?: boolean;
  /** Lies over the parent in place of taking the room that is left. */
  overlay?: boolean;
  children?: ReactNode;
}

/**
 * Shown again as soon as the finger is up, while the mask tells how far the recognition has come.
 */
const IDLE = '按住 说出搜索关键字';

/** What the bar says, and what stands in the middle of the screen. */
const looks: Record<SpeechState, { bar: string; mask?: string }> = {
  idle: { bar: IDLE },
  running: { bar: '松开搜索', mask: '向上滑取消' },
  cancelling: { bar: '松开取消', mask: '松开手指取消' },
  waiting: { bar: IDLE, mask: '获取语音...' },
  recognizing: { bar: IDLE, mask: '语音识别中...' },
};

/** Farther up the finger cancels. */
const AWAY = 80;
/**
 * Milliseconds between two readings of the level.
 */
const BEAT = 300;
/** From -160 to 0 decibels. */
const levelOf = (recording: Recording) => (recording.level() + 160) / 1.6;

function VoiceLevel({ recording }: { recording?: Recording }) {
  const styles = useThemedStyles(overlayStyles);
  const printer = useRef<VocalPrinterHandle>(null);
  useEffect(() => {
    if (!recording) return;
    // A reading of -40 decibels becomes (-40 + 160) / 1.6 = 75, within the 0 to 100 that record()
    // expects. The ref is empty while the printer is not mounted, hence the optional call.
    const show = () => printer.current?.record(levelOf(recording));
    show();
    const beat = setInterval(show, BEAT);
    // Runs when another recording comes and when the mask drops this component, which it does on
    // leaving "running"; otherwise the timer would go on reading a recording nobody shows.
    return () => clearInterval(beat);
  }, [recording]);
  return <VocalPrinter ref={printer} waveNumber={6} waveStyle={styles.wave} style={styles.waves} />;
}

/** A screen's content with a microphone bar above it: hold it, speak, let go, and the words are searched for. */
export function SpeechRecognizerOverlayer({
  onRecognize,
  searchText,
  onStartRecognizer,
  hide = false,
  hideFollowKeyboard = false,
  overlay = false,
  style,
  children,
  ...props
}: SpeechRecognizerOverlayerProps) {
  const theme = useTheme();
  const styles = useThemedStyles(overlayStyles);
  const isKeyboardShowing = useKeyboardShowing();
  // Silence gives an empty text. The user is told, and the empty text is still passed on as a
  // finished search.
  const { state, recording, recognizer } = useSpeechRecognizer(text => {
    if (!text) Messager.info('未识别出说话');
    onRecognize(text, true);
  });
  // Only words on their way are given up. During the hold itself a change of the search text does
  // not stop the recording.
  useChangeEffect(() => {
    if (state === 'waiting' || state === 'recognizing') recognizer.cancel();
  }, [searchText]);
  const { bar, mask } = looks[state];
  // The last condition keeps the bar when the keyboard closes in the middle of a hold: unmounting
  // it would take away the view that has to hear the release.
  const isShown = !hide && (!hideFollowKeyboard || isKeyboardShowing || state !== 'idle');

  // A ref, since the starting height is needed only by the handlers and a change of it need not
  // render anything.
  const start = useRef(0);
  // pageY grows downwards, so moving up makes the difference positive. From 700, a finger at 620
  // gives 80 and still searches; at 619 it gives 81 and cancels.
  const isAway = ({ nativeEvent }: GestureResponderEvent) => start.current - nativeEvent.pageY > AWAY;
  const gestures: ViewProps = {
    onStartShouldSetResponder: () => true,
    // Keeps the hold when another view, such as a scrolling parent, asks for the touch; the slide
    // upwards would otherwise be lost to it.
    onResponderTerminationRequest: () => false,
    onResponderGrant: ({ nativeEvent }) => {
      start.current = nativeEvent.pageY;
      // The caller's parameters are spread last and so win over the default. Undefined from the
      // callback adds nothing.
      void recognizer.start({ enable_voice_detection: true, ...onStartRecognizer?.() });
    },
    // Sent on every move with the present position, so sliding back down takes the cancelling
    // back.
    onResponderMove: event => recognizer.slide(isAway(event)),
    // Judged by where the finger leaves, not by the last state drawn, which may lag behind it.
    onResponderRelease: event => (isAway(event) ? recognizer.cancel() : recognizer.stop()),
    onResponderTerminate: recognizer.cancel,
  };

  return (
    <AutoOffsetKeyboardAvoidingView
      behavior="padding"
      {...props}
      style={StyleSheet.compose<ViewStyle>(overlay ? StyleSheet.absoluteFill : styles.fill, style)}
    >
      {children}
      <SafeAreaView edges={['bottom']} style={styles.layer}>
        <View style={styles.middle}>
          {mask && (
            <View role="status" style={[styles.mask, (state === 'running' || state === 'cancelling') && styles.large]}>
              {state === 'running' && <VoiceLevel recording={recording} />}
              {state === 'cancelling' && <LegacyIonicons name="ios-close" size={32} color="white" style={styles.close} />}
              <Text style={styles.maskText}>{mask}</Text>
            </View>
          )}
        </View>
        {isShown && (
          <View {...gestures} {...inBrowser} role="button" aria-label={bar} hitSlop={8} style={styles.bar}>
            <LegacyIonicons name="ios-mic" size={20} color={theme.brand_primary} />
            <Text selectable={false} style={styles.barText}>
              {bar}
            </Text>
          </View>
        )}
      </SafeAreaView>
    </AutoOffsetKeyboardAvoidingView>
  );
}

// A browser takes the focus from the search field at a press, and a long one for a call of its menu.
const inBrowser =
  Platform.OS === 'web'
    ? {
        // The default action of a mouse press moves the focus; without this the field would lose
        // it, and what follows the keyboard would go too.
        onMouseDown: (event: MouseEvent) => event.preventDefault(),
        onContextMenu: (event: MouseEvent) => {
          event.preventDefault();
          event.stopPropagation();
        },
      }
    : {};

/**
 * The layer covers the whole content, so "box-none" lets touches through to it everywhere but on
 * the bar, and the middle with its mask takes none at all. touchAction keeps a browser from
 * turning the upward slide into scrolling, which would end the hold; the cast gets that key past
 * the style types.
 */
const overlayStyles = styleFactory(theme => ({
  fill: { flex: 1 },
  layer: { ...StyleSheet.absoluteFill, zIndex: 2, alignItems: 'center', pointerEvents: 'box-none' },
  middle: { flex: 1, justifyContent: 'center', pointerEvents: 'none' },
  mask: {
    alignItems: 'center',
    justifyContent: 'flex-end',
    minWidth: 100,
    padding: theme.h_spacing_md,
    borderRadius: theme.radius_lg,
    backgroundColor: theme.fill_mask,
  },
  large: { minHeight: 100 },
  maskText: { fontSize: theme.font_size_base, lineHeight: 20, color: theme.color_text_base_inverse },
  waves: { height: 48, marginBottom: theme.v_spacing_sm },
  wave: { backgroundColor: 'white' },
  close: { height: 48, lineHeight: 48, marginBottom: theme.v_spacing_sm },
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: theme.h_spacing_sm,
    minWidth: 200,
    height: 36,
    marginBottom: theme.v_spacing_md,
    paddingHorizontal: theme.h_spacing_lg,
    borderRadius: 18,
    borderWidth: theme.border_width_sm,
    borderColor: theme.border_color_base,
    backgroundColor: theme.fill_base,
    boxShadow: '0 1px 4px rgba(0,0,0,0.15)',
    cursor: 'pointer',
    userSelect: 'none',
    ...({ touchAction: 'none' } as object),
  },
  barText: { fontSize: theme.font_size_base, color: theme.color_text_base },
}));
