/*
 * Shows check-in and its history as bottom tabs, and titles the screen in the enclosing stack by
 * the tab in view.
 */
import { Stack, usePathname } from 'expo-router';

import { bottomTabsLayout, renderTabBarImageIcon, tab } from '~/core/navigation/layouts';
import checkInBlank from '~/services/checkin/img/check_in_blank.png';
import checkInFill from '~/services/checkin/img/check_in_fill.png';
import historyBlank from '~/services/checkin/img/history_blank.png';
import historyFill from '~/services/checkin/img/history_fill.png';

export const unstable_settings = { initialRouteName: 'CheckIn' };

const CheckInTabs = bottomTabsLayout(
  {
    CheckIn: tab('签到', renderTabBarImageIcon(checkInBlank, checkInFill)),
    CheckInHistory: tab('历史记录', renderTabBarImageIcon(historyBlank, historyFill)),
  },
  { headerShown: false },
);

export default function CheckInLayout() {
  // The tabs hide their own headers, so the outer title follows the path: one ending in
  // /CheckInHistory gives 签到历史记录, any other 安全值班签到.
  const inHistory = usePathname().endsWith('/CheckInHistory');
  return (
    <>
      <Stack.Screen options={{ title: inHistory ? '签到历史记录' : '安全值班签到' }} />
      <CheckInTabs />
    </>
  );
}
