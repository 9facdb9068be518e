import { type ReactNode, useState } from 'react';
import { type LayoutChangeEvent, type LayoutRectangle, View, type ViewProps } from 'react-native';

import { useForceUpdate } from '~/core/tools/reactHooks';

type Dimension = keyof LayoutRectangle;

/** A view's place and size, which remembers what of it was read. */
export class LayoutProxy {
  private readonly read = new Set<Dimension>();

  constructor(private layout: LayoutRectangle) {}

  get x() {
    return this.get('x');
  }
  get y() {
    return this.get('y');
  }
  get width() {
    return this.get('width');
  }
  get height() {
    return this.get('height');
  }

  private get(dimension: Dimension) {
    this.read.add(dimension);
    return this.layout[dimension];
  }

  /** Whether anything that was read is different now. */
  __set(next: LayoutRectangle) {
    const last = this.layout;
    this.layout = next;
    return [...this.read].some(dimension => next[dimension] !== last[dimension]);
  }
}

interface LayoutAccessViewProps extends Omit<ViewProps, 'children'> {
  /** Gets nothing before the first layout. */
  children: (layout?: LayoutProxy) => ReactNode;
}

/** A view whose content depends on its layout. It is drawn again only when a dimension changes that the content read. */
export function LayoutAccessView({ children, onLayout, ...props }: LayoutAccessViewProps) {
  const [layout, setLayout] = useState<LayoutProxy>();
  const forceUpdate = useForceUpdate();

  const take = (event: LayoutChangeEvent) => {
    if (!layout) setLayout(new LayoutProxy(event.nativeEvent.layout));
    else if (layout.__set(event.nativeEvent.layout)) forceUpdate();
    onLayout?.(event);
  };
  return (
    <View {...props} onLayout={take}>
      {children(layout)}
    </View>
  );
}
