import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';

import { WebView } from '~/core/device/WebView';

import { mapPage } from './mapPage';
import { mapScene, type MapContent } from './mapScene';

export interface MapViewProps extends MapContent, Pick<ViewProps, 'style' | 'pointerEvents'> {}

const source = { html: mapPage };
const ANY_ORIGIN = ['*'];

/** Marks on a map, in the box that `style` gives. It is drawn anew only when what it shows has changed. */
export function MapView({ style, pointerEvents, ...content }: MapViewProps) {
  const view = useRef<WebView>(null);
  const [loaded, setLoaded] = useState(false);
  const scene = JSON.stringify(mapScene(content));
  useEffect(() => {
    if (loaded) view.current?.postMessage(scene);
  }, [loaded, scene]);
  return (
    <View style={style} pointerEvents={pointerEvents}>
      <WebView
        ref={view}
        source={source}
        originWhitelist={ANY_ORIGIN}
        onNavigationStateChange={({ loading }) => setLoaded(!loading)}
        style={StyleSheet.absoluteFill}
      />
    </View>
  );
}
