import { useVideoPlayer, VideoView } from 'expo-video';
import { useEffect } from 'react';
import { SafeAreaView } from 'react-native-safe-area-context';

import { toShownAddress, type CommonMediaSource } from './mediaSource';

/** A video with its own controls. It waits for the user, and pauses when its page is left. */
export function VideoPlayer({ source, active }: { source: CommonMediaSource; active: boolean }) {
  const player = useVideoPlayer({ uri: toShownAddress(source.uri ?? ''), headers: source.headers });
  useEffect(() => {
    if (!active) player.pause();
  }, [active, player]);
  return (
    <SafeAreaView style={{ flex: 1, backgroundColor: 'black' }}>
      <VideoView player={player} nativeControls contentFit="contain" style={{ flex: 1 }} />
    </SafeAreaView>
  );
}
