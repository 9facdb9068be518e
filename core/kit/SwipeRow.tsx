import { useRef, useState, type ReactNode } from 'react';
import { ActivityIndicator, Text, View, type StyleProp, type ViewStyle } from 'react-native';
import Swipeable, { SwipeDirection, type SwipeableMethods } from 'react-native-gesture-handler/ReanimatedSwipeable';
import Animated, { useAnimatedStyle, type SharedValue } from 'react-native-reanimated';

import { PressShield } from '~/core/device/PressShield';
import { useFunc } from '~/core/tools/reactHooks';

import { Icon } from './Icon';
import { LegacyIonicons } from './icons/LegacyIonicons';
import { StyleSheet } from './StyleSheet';
import { useTheme } from './ThemeProvider';
import { TouchableView } from './TouchableView';

interface Deletion {
  /** The row stays open meanwhile, and after a failure. */
  onDelete: () => void;
  /** Shows a spinner, and takes no further press. */
  isDeleting?: boolean;
  /** The button shows, greyed. */
  deleteDisabled?: boolean;
  /** Stands below the icon. */
  label?: string;
  /** Of the row's corners: the button has the same, and reaches under them. */
  radius?: number;
}

export interface SwipeRowProps extends Deletion {
  /** Of the record shown. A virtual list gives a row to another record, which must find it closed. */
  id: string | number;
  /** Whether it can be swiped at all. */
  enabled?: boolean;
  /** A swipe has begun to open it. */
  onOpening?: () => void;
  /** Margins go here, so that the button is as high as the row. */
  style?: StyleProp<ViewStyle>;
  /** The row; it needs a background of its own. */
  children: ReactNode;
}

const WIDTH = 68;
const spring = { mass: 1, damping: 60, stiffness: 900 };

/** A row that shows a delete button when it is swiped to the left. */
export function SwipeRow({ id, enabled = true, onOpening, style, children, ...deletion }: SwipeRowProps) {
  const swipeable = useRef<SwipeableMethods>(null);
  const [openFor, setOpenFor] = useState<SwipeRowProps['id']>();
  // Only an open row is built anew, so the list still recycles all others.
  const [build, setBuild] = useState(0);
  if (openFor !== undefined && (openFor !== id || !enabled)) {
    setOpenFor(undefined);
    setBuild(build + 1);
  }

  const leave = useFunc((direction: SwipeDirection) => {
    setOpenFor(id);
    if (direction === SwipeDirection.LEFT && openFor === undefined) onOpening?.();
  });
  // A row that did not move is at rest at once, before the click that ends the drag.
  const rest = useFunc(() => void requestAnimationFrame(() => setOpenFor(undefined)));
  const reveal = () => swipeable.current?.openRight();

  return (
    <Swipeable
      key={build}
      ref={swipeable}
      enabled={enabled}
      overshootRight={false}
      animationOptions={spring}
      containerStyle={[styles.container, style]}
      onSwipeableOpenStartDrag={leave}
      onSwipeableWillOpen={leave}
      onSwipeableClose={rest}
      renderRightActions={progress =>
        enabled && <DeleteButton {...deletion} progress={progress} isCovered={openFor === undefined} onFocus={reveal} />
      }
    >
      {/* Neither the end of a swipe nor the tap that closes the row may press what is in it. */}
      <PressShield active={openFor !== undefined}>{children}</PressShield>
    </Swipeable>
  );
}

interface DeleteButtonProps extends Deletion {
  progress: SharedValue<number>;
  /** The row is closed, so that nobody sees the button. */
  isCovered: boolean;
  /** A keyboard reaches the button while the row still covers it. */
  onFocus: () => void;
}

function Growing({ progress, children }: { progress: SharedValue<number>; children: ReactNode }) {
  const growing = useAnimatedStyle(() => ({ transform: [{ scale: Math.min(progress.value, 1) }] }), [progress]);
  return <Animated.View style={[styles.content, growing]}>{children}</Animated.View>;
}

function DeleteButton({ onDelete, isDeleting, deleteDisabled, label, radius = 0, progress, isCovered, onFocus }: DeleteButtonProps) {
  const theme = useTheme();
  const look = {
    marginStart: -radius,
    paddingStart: radius,
    borderTopEndRadius: radius,
    borderBottomEndRadius: radius,
    backgroundColor: deleteDisabled ? theme.fill_disabled : theme.brand_destructive,
  };
  const color = deleteDisabled ? theme.color_text_disabled : 'white';
  return (
    <View style={styles.action}>
      <TouchableView
        role="button"
        aria-label={label ?? '删除'}
        disabled={deleteDisabled || isDeleting}
        onPress={() => onDelete()}
        onFocus={onFocus}
        style={[styles.button, look]}
      >
        {!isCovered && (
          <Growing progress={progress}>
            {isDeleting ? (
              <ActivityIndicator size={24} color={color} />
            ) : (
              <Icon type={LegacyIonicons} name="md-trash" size={24} color={color} />
            )}
            {!!label && <Text style={{ color, fontSize: theme.font_size_base }}>{label}</Text>}
          </Growing>
        )}
      </TouchableView>
    </View>
  );
}

const styles = StyleSheet.create({
  // A card's shadow reaches beyond it, and a mouse that drags would select its text.
  container: { overflow: 'visible', userSelect: 'none' },
  action: { width: WIDTH },
  button: { flex: 1, justifyContent: 'center' },
  content: { alignItems: 'center', gap: 2 },
});
