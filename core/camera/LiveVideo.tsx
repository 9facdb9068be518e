import { useVideoPlayer, VideoView } from 'expo-video';
import { useEffect, type Ref } from 'react';

export interface LiveVideoProps {
  url: string;
  videoRef?: Ref<VideoView>;
  /** The view is there, and `videoRef` holds it. */
  onReady?: () => void;
}

const fullscreen = { enable: true };
const filling = { width: '100%', height: '100%', backgroundColor: 'black' } as const;

export default function LiveVideo({ url, videoRef, onReady }: LiveVideoProps) {
  const player = useVideoPlayer(url, made => {
    made.loop = true;
  });
  // A browser's player can start only once it has its view.
  useEffect(() => player.play(), [player]);
  useEffect(() => onReady?.(), [onReady]);
  return (
    <VideoView
      ref={videoRef}
      player={player}
      nativeControls
      playsInline
      fullscreenOptions={fullscreen}
      contentFit="contain"
      style={filling}
    />
  );
}
