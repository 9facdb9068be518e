import { Stack } from 'expo-router';

import { CommonGallery } from '~/core/media/CommonGallery';
import { solidHeader } from '~/core/navigation/headers';

export default function CommonGalleryRoute() {
  return (
    <>
      <Stack.Screen options={{ ...solidHeader, title: '' }} />
      <CommonGallery />
    </>
  );
}
