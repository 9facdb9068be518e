import { CameraView, useCameraPermissions as useStatus, type BarcodeType } from 'expo-camera';

import type { CodeCameraProps } from './CodeCamera';

// Browsers that read no codes themselves load a reader, by default from a public server.
void import('barcode-detector').then(({ prepareZXingModule }) =>
  prepareZXingModule({ overrides: { locateFile: (name: string) => `/_relay/${name}` } }),
);

const barcodeTypes: BarcodeType[] = [
  'qr',
  'aztec',
  'datamatrix',
  'pdf417',
  'codabar',
  'code39',
  'code93',
  'code128',
  'ean8',
  'ean13',
  'itf14',
  'upc_a',
  'upc_e',
];

export const CodeCamera = ({ torch, onCode, style }: CodeCameraProps) => (
  <CameraView style={style} enableTorch={torch} barcodeScannerSettings={{ barcodeTypes }} onBarcodeScanned={onCode} />
);

/** A browser that has been told no does not ask again. */
export const useCameraPermissions: typeof useStatus = options => {
  const [status, ...methods] = useStatus(options);
  return [status && { ...status, canAskAgain: status.status !== 'denied' }, ...methods];
};
