/*
 * Puts the gallery on a screen of its own: the params that the opener handed over become the
 * gallery's props, and without a list in them a line of text on black takes its place.
 */
import type { NativeStackNavigationOptions } from 'expo-router/native-stack';
import { Text, View } from 'react-native';

import { wrapStackNavigation } from '~/core/navigation/navigation';
import { useHandedParams } from '~/core/navigation/params';

import { Gallery, type GalleryProps } from './Gallery';

function GalleryScreen() {
  const params = useHandedParams<GalleryProps>();
  // An empty list still counts as data here; only a missing one leads to the message.
  if (params?.data) return <Gallery {...params} />;
  // What the opener handed over is gone after a reload in the browser.
  return (
    <View style={{ flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: 'black' }}>
      <Text style={{ color: 'white' }}>没有可显示的附件</Text>
    </View>
  );
}

GalleryScreen.navigationOptions = {
  headerTransparent: true,
  headerStyle: { backgroundColor: 'transparent' },
} satisfies NativeStackNavigationOptions;

export const CommonGallery = wrapStackNavigation(GalleryScreen);
