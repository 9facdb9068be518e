import { useLayoutEffect, useRef, useState, type ReactNode, type RefObject } from 'react';
import { View } from 'react-native';

interface Box {
  x: number;
  y: number;
  width: number;
  height: number;
}

const measure = (view: View) =>
  new Promise<Box>(done => view.measureInWindow((x, y, width, height) => done({ x, y, width, height })));

export interface AnchoredProps {
  anchor: RefObject<View | null>;
  /** Distance to the anchor, and to the screen's edges. */
  offset?: number;
  padding?: number;
  align?: 'start' | 'center' | 'end';
  maxHeight?: number;
  /** Gets the anchor's width, and the height there is. */
  children: (space: { anchorWidth: number; height: number }) => ReactNode;
}

/** Draws its children below their anchor, or above it where there is more room. Belongs in an overlay. */
export function Anchored({ anchor, offset = 0, padding = 10, align = 'start', maxHeight = Infinity, children }: AnchoredProps) {
  const screen = useRef<View>(null);
  const [boxes, setBoxes] = useState<[Box, Box]>();
  const [content, setContent] = useState({ width: 0, height: 0 });
  const grow = ({ width, height }: Box) =>
    // Its natural height decides the side, so the height that it is then cut to must not.
    setContent(known => ({ width, height: Math.max(known.height, height) }));

  const place = async () => {
    if (!anchor.current || !screen.current) return;
    setBoxes(await Promise.all([measure(anchor.current), measure(screen.current)]));
  };
  useLayoutEffect(() => void place(), []); // oxlint-disable-line react/exhaustive-deps

  let placed: ReactNode = null;
  if (boxes) {
    const [at, all] = boxes;
    const top = at.y - all.y;
    const bottom = top + at.height;
    const below = all.height - bottom - offset - padding;
    const above = top - offset - padding;
    const up = content.height > below && above > below;
    const height = Math.min(content.height ? (up ? above : below) : Infinity, maxHeight);
    const free = at.width - content.width;
    const left = at.x - all.x + (align === 'start' ? 0 : align === 'end' ? free : free / 2);
    placed = (
      <View
        onLayout={({ nativeEvent }) => grow(nativeEvent.layout)}
        style={{
          position: 'absolute',
          ...(up ? { bottom: all.height - top + offset } : { top: bottom + offset }),
          left: Math.max(padding, Math.min(left, all.width - padding - content.width)),
          maxWidth: all.width - 2 * padding,
          opacity: content.height ? 1 : 0,
        }}
      >
        {children({ anchorWidth: at.width, height })}
      </View>
    );
  }
  return (
    <View ref={screen} onLayout={place} pointerEvents="box-none" style={{ position: 'absolute', inset: 0 }}>
      {placed}
    </View>
  );
}
