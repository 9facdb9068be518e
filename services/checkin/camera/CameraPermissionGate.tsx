import type { ReactNode } from 'react';
import { View } from 'react-native';

import { useCameraPermissions } from '~/core/device/CodeCamera';
import { visitAppSettings } from '~/core/device/visitAppSettings';
import { logPromise } from '~/core/tools/basics';
import { Button } from '~/core/ui/Button';
import { Text } from '~/core/ui/Text';

/** Asks for the camera, and shows its children once that is granted. */
export function CameraPermissionGate({ onCancel, children }: { onCancel: () => void; children: ReactNode }) {
  const [permission, ask, read] = useCameraPermissions({ request: true });
  if (permission?.granted) return children;

  const isDenied = permission !== null && permission.status !== 'undetermined';
  const allow = () => logPromise(permission?.canAskAgain ? ask() : visitAppSettings().then(read));
  return (
    <>
      <View className="flex-1 justify-center px-6">
        {isDenied ? (
          <Text className="text-center leading-8 text-white">
            {'未授予相机权限不能拍摄水印照片。 \n继续使用请'}
            <Text role="link" onPress={allow} className="text-primary">
              {permission.canAskAgain ? '重新授权' : '在应用设置中授权'}
            </Text>
          </Text>
        ) : (
          <Text className="text-center text-white">请授予相机权限以拍摄水印照片</Text>
        )}
      </View>
      <View className="h-28 flex-row items-center px-4">
        <Button variant="ghost" className="active:bg-white/20" textClassName="text-white" onPress={onCancel}>
          取消
        </Button>
      </View>
    </>
  );
}
