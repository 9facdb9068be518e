import { View } from 'react-native';

import type { CodeCameraProps } from '../CodeCamera';

/** For tests: what the phone answers, if it has. */
export const permission = {
  status: { granted: true, canAskAgain: true } as { granted: boolean; canAskAgain: boolean } | null,
  ask: jest.fn(),
};

export const useCameraPermissions = () => [permission.status, permission.ask, jest.fn()];

/** For tests: a code comes into view by a call of `onCode`, among the properties of the view "camera". */
export const CodeCamera = (props: CodeCameraProps) => <View testID="camera" {...props} />;
