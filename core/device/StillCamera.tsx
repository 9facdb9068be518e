import { retry } from 'es-toolkit';
import { CameraView } from 'expo-camera';
import { useEffect, useImperativeHandle, useRef, type Ref } from 'react';
import type { ViewProps } from 'react-native';

import { isRecord } from '~/core/tools/isRecord';

export interface StillCameraHandle {
  /** Gives the address of a temporary picture. It lies as the sensor saw it: turning it would take seconds. */
  takePicture(): Promise<string>;
}

export interface StillCameraProps extends Pick<ViewProps, 'style'> {
  facing: 'back' | 'front';
  flash: boolean;
  paused: boolean;
  onReady: () => void;
  ref?: Ref<StillCameraHandle>;
}

/** A browser's camera calls itself ready a moment before it sees anything. */
const untilFirstFrame = {
  retries: 30,
  delay: 100,
  shouldRetry: (error: unknown) => isRecord(error) && error.code === 'ERR_CAMERA_NOT_READY',
};

/** What a camera sees, and pictures of it. */
export function StillCamera({ facing, flash, paused, onReady, style, ref }: StillCameraProps) {
  const camera = useRef<CameraView>(null);
  useImperativeHandle(ref, () => ({
    async takePicture() {
      const take = async () => camera.current?.takePictureAsync({ skipProcessing: true, shutterSound: false, imageType: 'jpg' });
      const picture = await retry(take, untilFirstFrame);
      if (!picture) throw new Error('The camera gave no picture');
      return picture.uri;
    },
  }));
  useEffect(() => {
    if (!paused) return undefined;
    const view = camera.current;
    void view?.pausePreview();
    return () => void view?.resumePreview();
  }, [paused]);
  return <CameraView ref={camera} style={style} facing={facing} flash={flash ? 'on' : 'off'} onCameraReady={onReady} />;
}
