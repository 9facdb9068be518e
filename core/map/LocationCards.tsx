import { memo, useEffect, useState } from 'react';
import { Animated } from 'react-native';
import { TabView } from 'react-native-tab-view';

import { ownSwipes } from '~/core/device/ownSwipes';

import { LocationCard, type LocateItem } from './LocationCard';

type Position = Animated.AnimatedInterpolation<number>;

/** Cards turn aside as they leave the middle. */
const coverFlow = (position: Position, at: number) => {
  const turn = <Value extends string | number>(before: Value, middle: Value, after: Value) =>
    position.interpolate({ inputRange: [at - 1, at, at + 1], outputRange: [before, middle, after] as string[], extrapolate: 'clamp' });
  return {
    flex: 1,
    opacity: turn(0.5, 1, 0.5),
    transform: [{ perspective: 800 }, { rotateY: turn('-40deg', '0deg', '40deg') }, { scale: turn(0.85, 1, 0.85) }],
  };
};

interface LocationCardsProps {
  places: readonly LocateItem[];
  initialIndex: number;
  /** Hears which card is in the middle. */
  onChange: (index: number) => void;
}

/** In a browser the cards themselves say a second late, when they rest, which of them is in the middle. */
function Middle({ position, onChange }: Pick<LocationCardsProps, 'onChange'> & { position: Position }) {
  useEffect(() => {
    const listener = position.addListener(({ value }) => onChange(Math.round(value)));
    return () => position.removeListener(listener);
  }, [position, onChange]);
  return null;
}

/** A card for each place, to be swiped sideways. Drawn anew during a swipe, a browser would lose hold of them: hence `memo`. */
export const LocationCards = memo(function LocationCards({ places, initialIndex, onChange }: LocationCardsProps) {
  const [index, setIndex] = useState(initialIndex);
  return (
    <TabView
      lazy
      lazyPreloadDistance={1}
      navigationState={{ index, routes: places as LocateItem[] }}
      onIndexChange={next => {
        setIndex(next);
        onChange(next);
      }}
      pagerStyle={ownSwipes}
      renderTabBar={({ position }) => <Middle position={position} onChange={onChange} />}
      renderScene={({ route, position }) => {
        const at = places.indexOf(route);
        return (
          <Animated.View style={coverFlow(position, at)}>
            <LocationCard item={route} number={at + 1} />
          </Animated.View>
        );
      }}
    />
  );
});
