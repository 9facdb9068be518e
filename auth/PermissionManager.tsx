/*
 * Lists the phone permissions the app uses, with the reason for each and whether it is granted.
 * The fixed table is joined with the status of each entry in one query, and the page draws the
 * result. Pressing a row opens the system settings whatever its status.
 */
import { useQuery } from '@tanstack/react-query';
import { ScrollView } from 'react-native';

import { checkPermission, openAppSettings, type PermissionName } from '~/core/device/permissions';
import { Empty } from '~/core/kit/Empty';
import { ListItem } from '~/core/kit/ListItem';

interface PermissionDescription {
  name: string;
  description: string;
  permission: PermissionName;
}

/**
 * The order here is the order on the page. Names serve as keys of the rows and must differ.
 */
export const SystemPermissionDescriptions: readonly PermissionDescription[] = [
  {
    name: '位置信息',
    description: '工单定位时计算和工单定位间的距离和路径，签单时获取当前定位',
    permission: 'ACCESS_FINE_LOCATION',
  },
  { name: '相机', description: '工单，签到或设备台账等环节拍照作为附件，或是使用扫一扫功能', permission: 'CAMERA' },
  { name: '麦克风', description: '一般搜索功能中语音识别，工单中录音作为附件', permission: 'RECORD_AUDIO' },
  { name: '电话', description: '定位，推送，微信，支付宝等第三方服务', permission: 'READ_PHONE_STATE' },
  { name: '外部存储读写', description: '高德地图数据缓存', permission: 'WRITE_EXTERNAL_STORAGE' },
];

/**
 * Checks run side by side and the results keep the table's order. One failing check fails the
 * whole list.
 */
const checkAll = () =>
  Promise.all(SystemPermissionDescriptions.map(async row => ({ ...row, status: await checkPermission(row.permission) })));

/** What the app may do on this phone, and why. The system settings change it. */
export function PermissionManager() {
  // With no time in the cache the result goes when the page closes, so opening it again checks
  // anew.
  const { data, error, refetch } = useQuery({ queryKey: ['system-permissions'], queryFn: checkAll, gcTime: 0 });
  // An error takes the page only while there is no list; a later failure leaves the old rows.
  if (!data) return <Empty loading={!error} error={error} onRetry={() => void refetch()} />;
  return (
    <ScrollView>
      {data
        .filter(({ status }) => status !== 'unavailable')
        .map(({ name, description, status }) => (
          <ListItem
            key={name}
            title={name}
            subTitle={description}
            mutipleLine
            extra={status === 'granted' ? '已开启' : '去设置'}
            arrow
            divider
            onPress={() => void openAppSettings()}
          />
        ))}
    </ScrollView>
  );
}
