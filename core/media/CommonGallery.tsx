import type { NativeStackNavigationOptions } from 'expo-router/native-stack';

import { Empty } from '~/core/kit/Empty';
import { useNavigation, wrapStackNavigation } from '~/core/navigation/navigation';

import { Gallery, type GalleryProps } from './Gallery';

function GalleryScreen() {
  const params = useNavigation().state.params as Partial<GalleryProps>;
  // What the opener handed over is gone after a reload in the browser.
  return params.data ? <Gallery {...params} data={params.data} /> : <Empty text="没有可显示的附件" style={{ flex: 1, backgroundColor: 'black' }} />;
}

GalleryScreen.navigationOptions = {
  headerTransparent: true,
  headerStyle: { backgroundColor: 'transparent' },
} satisfies NativeStackNavigationOptions;

export const CommonGallery = wrapStackNavigation(GalleryScreen);
