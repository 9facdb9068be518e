import { useEffect, useState, type ReactNode } from 'react';
import { View, type LayoutChangeEvent } from 'react-native';

const SIZE = 20;

interface PortionsProps<Row> {
  rows: readonly Row[];
  /** Draws a row, as a memoised component with its key. */
  children: (row: Row, at: number) => ReactNode;
}

/**
 * A long list that can't be a virtual one, since it stands within a scrolling page: the first rows are drawn at once, and more
 * with each turn, so that the app reacts in between. The others have their room, so that one can scroll past them, and what
 * follows stays in its place.
 */
export function Portions<Row>({ rows, children }: PortionsProps<Row>) {
  const [count, setCount] = useState(SIZE);
  const [rowHeight, setRowHeight] = useState(0);
  const missing = Math.max(0, rows.length - count);
  useEffect(() => {
    if (!missing) return;
    const timer = setTimeout(() => setCount(count + SIZE));
    return () => clearTimeout(timer);
  }, [count, missing]);
  // The first portion's may come when the next already stands, and would tell too little.
  const measure = ({ nativeEvent }: LayoutChangeEvent) => setRowHeight(known => Math.max(known, nativeEvent.layout.height / count));
  return (
    <>
      <View onLayout={missing ? measure : undefined}>{rows.slice(0, count).map(children)}</View>
      {missing > 0 && <View style={{ height: missing * rowHeight }} />}
    </>
  );
}
