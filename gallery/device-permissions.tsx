/*
 * Shows whether location use is granted and lets a button run mutate, with isValidating as its
 * loading state.
 */
import { Text, View } from 'react-native';

import { ANY_LOCATION, isPermissionsGranted } from '~/core/device/promptRequestMultiplePermission';
import { usePermissions } from '~/core/device/usePermissions';
import { Button } from '~/core/kit/Button';

const reason = { title: '需要定位权限', message: '展示抢修位置', buttonPositive: '确定' };

export default function Permissions() {
  // The permission list given here must be the one isPermissionsGranted checks below.
  const { data, mutate, isValidating } = usePermissions(ANY_LOCATION, reason);
  return (
    <View style={{ gap: 12, padding: 16 }}>
      <Text>{isPermissionsGranted(ANY_LOCATION, data) ? '可以定位' : '权限未授予'}</Text>
      <Button title="申请权限" loading={isValidating} onPress={() => void mutate()} />
    </View>
  );
}
