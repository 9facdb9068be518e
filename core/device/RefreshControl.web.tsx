import { useEffect, useRef, type ReactNode } from 'react';
import { ActivityIndicator, StyleSheet, View, type RefreshControlProps } from 'react-native';

export type { RefreshControlProps };

/** How far the spinner has to come down for a refresh, and how far it can. */
const ENOUGH = 60;
const MOST = 100;

const isScrolled = (target: EventTarget | null, within: HTMLElement) => {
  for (let node = target as HTMLElement | null; node && node !== within; node = node.parentElement) if (node.scrollTop > 0) return true;
  return false;
};

/** Reports pulls at the top of `area`, by finger or mouse: their length while they last, then whether they were long enough. */
function watchPulls(area: HTMLElement, onPull: (length: number) => void, onEnd: (enough: boolean) => void) {
  let from: { x: number; y: number } | undefined;
  let length = 0;

  const start = (event: TouchEvent | MouseEvent) => {
    const point = 'touches' in event ? event.touches[0] : event.button === 0 ? event : undefined;
    from = point && !isScrolled(event.target, area) ? { x: point.clientX, y: point.clientY } : undefined;
    length = 0;
  };
  const move = (event: TouchEvent | MouseEvent) => {
    const point = 'touches' in event ? event.touches[0] : event;
    if (!from || !point) return;
    const down = point.clientY - from.y;
    // The first few pixels tell a pull from a scroll and a press.
    if (length === 0 && Math.abs(down) < 8 && Math.abs(point.clientX - from.x) < 8) return;
    if (length === 0 && down < Math.abs(point.clientX - from.x)) {
      from = undefined;
      return;
    }
    event.preventDefault();
    window.getSelection()?.removeAllRanges();
    length = Math.max(1, Math.min(MOST, down / 2));
    onPull(length);
  };
  const end = () => {
    if (length > 0) {
      // The browser takes the end of a pull by mouse for a click on what lies there.
      const swallow = (event: Event) => event.stopPropagation();
      window.addEventListener('click', swallow, { capture: true, once: true });
      setTimeout(() => window.removeEventListener('click', swallow, { capture: true }), 0);
      onEnd(length >= ENOUGH);
    }
    from = undefined;
    length = 0;
  };

  const stop = new AbortController();
  const { signal } = stop;
  area.addEventListener('touchstart', start, { signal, passive: true });
  area.addEventListener('touchmove', move, { signal, passive: false });
  area.addEventListener('touchend', end, { signal });
  area.addEventListener('touchcancel', end, { signal });
  area.addEventListener('mousedown', start, { signal });
  window.addEventListener('mousemove', move, { signal });
  window.addEventListener('mouseup', end, { signal });
  return () => stop.abort();
}

/** The phone's pull-to-refresh for the browser; a scroll view hands itself over as `children`. */
export function RefreshControl({
  refreshing,
  onRefresh,
  enabled = true,
  colors,
  tintColor,
  progressBackgroundColor = 'white',
  progressViewOffset = 0,
  size: _size,
  title: _title,
  titleColor: _titleColor,
  style,
  children,
  ...props
}: RefreshControlProps & { children?: ReactNode }) {
  const area = useRef<View>(null);
  const spinner = useRef<View>(null);
  const latest = useRef({ refreshing, onRefresh });

  // The spinner follows the finger past React, which would draw the whole list for every pixel.
  const place = (length: number, animate: boolean) => {
    const { style: css } = spinner.current as unknown as HTMLElement;
    css.transition = animate ? 'transform 200ms, opacity 200ms' : 'none';
    css.transform = `translateY(${length}px)`;
    css.opacity = String(Math.min(1, length / ENOUGH));
  };

  useEffect(() => {
    latest.current = { refreshing, onRefresh };
    place(refreshing ? ENOUGH : 0, true);
  }, [refreshing, onRefresh]);

  useEffect(() => {
    if (!enabled) return;
    return watchPulls(
      area.current as unknown as HTMLElement,
      length => latest.current.refreshing || place(length, false),
      enough => {
        if (latest.current.refreshing) return;
        if (enough) latest.current.onRefresh?.();
        // Whoever refreshes says so with `refreshing`, and the spinner comes back.
        place(0, true);
      },
    );
  }, [enabled]);

  return (
    <View {...props} ref={area} style={[style, styles.area]}>
      {children}
      <View ref={spinner} style={[styles.spinner, { top: progressViewOffset - 44, backgroundColor: progressBackgroundColor }]}>
        <ActivityIndicator size={22} color={tintColor ?? colors?.[0]} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  // Only the scroll view inside scrolls, though this one is given its style.
  area: { ...({ overflowX: 'hidden', overflowY: 'hidden', overscrollBehaviorY: 'contain' } as object) },
  spinner: {
    position: 'absolute',
    alignSelf: 'center',
    padding: 7,
    borderRadius: 18,
    opacity: 0,
    pointerEvents: 'none',
    boxShadow: '0 1px 4px rgba(0,0,0,0.3)',
  },
});
