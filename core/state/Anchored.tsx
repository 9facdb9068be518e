import { useLayoutEffect, useRef, useState, type ReactNode, type RefObject } from 'react';
import { View } from 'react-native';

interface Box {
  x: number;
  y: number;
  width: number;
  height: number;
}

const nowhere: Box = { x: 0, y: 0, width: 0, height: 0 };

const measure = (view: View) => new Promise<Box>(done => view.measureInWindow((x, y, width, height) => done({ x, y, width, height })));

export interface AnchoredProps {
  anchor: RefObject<View | null>;
  /** Distance to the anchor, and to the screen's edges. */
  offset?: number;
  padding?: number;
  align?: 'start' | 'center' | 'end';
  /** To the left of the anchor, and level with it, in place of below or above. */
  beside?: boolean;
  maxHeight?: number;
  /** Gets the anchor's width, and the height there is. */
  children: (space: { anchorWidth: number; height: number }) => ReactNode;
}

/** Draws its children below their anchor, or above it where there is more room. Belongs in an overlay. */
export function Anchored({ anchor, offset = 0, padding = 10, align = 'start', beside, maxHeight = Infinity, children }: AnchoredProps) {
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

  const [at, all] = boxes ?? [nowhere, nowhere];
  const measured = boxes !== undefined && content.height > 0;
  const top = at.y - all.y;
  const bottom = top + at.height;
  const below = all.height - bottom - offset - padding;
  const above = top - offset - padding;
  const up = content.height > below && above > below;
  const free = at.width - content.width;
  const left = at.x - all.x + (beside ? -content.width - offset : { start: 0, center: free / 2, end: free }[align]);
  const level = { top: Math.max(padding, Math.min(top, all.height - padding - content.height)) };
  const stacked = up ? { bottom: all.height - top + offset } : { top: bottom + offset };
  const height = beside ? all.height - 2 * padding : up ? above : below;
  return (
    <View ref={screen} onLayout={place} pointerEvents="box-none" style={{ position: 'absolute', inset: 0 }}>
      <View
        onLayout={({ nativeEvent }) => grow(nativeEvent.layout)}
        style={{
          position: 'absolute',
          opacity: measured ? 1 : 0,
          ...(beside ? level : stacked),
          left: Math.max(padding, Math.min(left, all.width - padding - content.width)),
          maxWidth: boxes && all.width - 2 * padding,
        }}
      >
        {children({ anchorWidth: at.width, height: Math.min(measured ? height : Infinity, maxHeight) })}
      </View>
    </View>
  );
}
