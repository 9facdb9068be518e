import { useState } from 'react';
import { ActivityIndicator, View, type LayoutChangeEvent, type ViewProps } from 'react-native';

import { late } from '~/core/state/late';
import { Boundary, type FallbackRecord } from '~/core/ui/Boundary';
import { DefaultLightColors } from '~/core/ui/colors';
import { Pressable } from '~/core/ui/Pressable';
import { Text } from '~/core/ui/Text';

import type { SurfaceProps } from './Surface';
import type { ChartSize } from './useChart';
import { useScrollGesture } from './usePanSimultaneousGesture';

const Waiting = () => (
  <View className="absolute inset-0 items-center justify-center bg-background/60">
    <ActivityIndicator color={DefaultLightColors.brand} />
  </View>
);

// The renderer is most of a chart's weight, so it loads with the first chart that shows.
const Surface = late(() => import('./Surface'), <Waiting />);

const Failed = (state: FallbackRecord) => (
  <Pressable className="absolute inset-0 items-center justify-center" onPress={state.type === 'error' ? state.reset : undefined}>
    <Text className="text-sm text-muted-foreground">图表加载失败，点此重试</Text>
  </Pressable>
);

export interface EChartsProps extends ViewProps, Partial<Pick<SurfaceProps, 'option' | 'theme' | 'gesture' | 'onChartReady'>> {
  loading?: boolean;
  /** Lets the chart's pan run together with the scrolling of the container around it. */
  nestedScrollEnabled?: boolean;
}

/** Draws an option object in its own box. A new object replaces the whole chart, so hold it while the data stays. */
export function ECharts(props: EChartsProps) {
  const { option, loading, theme = 'v5', gesture, nestedScrollEnabled = true, onChartReady, onLayout, children, ...view } = props;
  const [size, setSize] = useState<ChartSize>();
  const scrollGesture = useScrollGesture(nestedScrollEnabled);
  const measure = (event: LayoutChangeEvent) => {
    onLayout?.(event);
    const { width, height } = event.nativeEvent.layout;
    setSize(known => (known?.width === width && known.height === height ? known : { width, height }));
  };
  return (
    <View {...view} onLayout={measure}>
      {size && (
        <Boundary errorFallback={Failed}>
          <Surface
            {...size}
            option={option}
            theme={theme === 'auto' ? 'light' : theme}
            gesture={gesture ?? scrollGesture}
            onChartReady={onChartReady}
          />
        </Boundary>
      )}
      {(loading || !size) && <Waiting />}
      {children}
    </View>
  );
}
