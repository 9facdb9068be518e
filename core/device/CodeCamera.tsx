import { CameraView } from 'expo-camera';
import type { ViewProps } from 'react-native';

export { useCameraPermissions } from 'expo-camera';

export interface ScannedCode {
  data: string;
}

export interface CodeCameraProps extends Pick<ViewProps, 'style'> {
  torch: boolean;
  /** Called for each code in each picture, several times a second; stays what it was at first. */
  onCode: (code: ScannedCode) => void;
}

/** What the back camera sees, read for codes of any kind. */
export const CodeCamera = ({ torch, onCode, style }: CodeCameraProps) => (
  <CameraView style={style} enableTorch={torch} onBarcodeScanned={onCode} />
);
