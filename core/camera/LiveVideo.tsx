import { useEvent } from 'expo';
import { useVideoPlayer, VideoView } from 'expo-video';
import { useEffect, type ReactNode, type Ref } from 'react';

import { UserAccessibleError } from '~/core/errors/userAccessible';

export interface LiveVideoProps {
  url: string;
  videoRef?: Ref<VideoView>;
  /** Whether the view is there, and `videoRef` holds it. */
  onReady?: (isReady: boolean) => void;
  /** Stands in place of a stream that can't be played. */
  renderFailure: (error: Error) => ReactNode;
}

const fullscreen = { enable: true };
const filling = { width: '100%', height: '100%', backgroundColor: 'black' } as const;
const unplayable = new UserAccessibleError('直播初始化失败');

export default function LiveVideo({ url, videoRef, onReady, renderFailure }: LiveVideoProps) {
  const player = useVideoPlayer(url, made => {
    made.loop = true;
  });
  const { status } = useEvent(player, 'statusChange', { status: player.status });
  const isPlayable = status !== 'error';
  // A browser's player can start only once it has its view.
  useEffect(() => player.play(), [player]);
  useEffect(() => onReady?.(isPlayable), [onReady, isPlayable]);
  if (!isPlayable) return renderFailure(unplayable);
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
