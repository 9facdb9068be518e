import { Stack, usePathname } from 'expo-router';

import { bottomTabsLayout, tab } from '~/core/navigation/layouts';

export const unstable_settings = { initialRouteName: 'CheckIn' };

const CheckInTabs = bottomTabsLayout(
  {
    CheckIn: tab('签到', 'ios-pin'),
    CheckInHistory: tab('历史记录', 'ios-time'),
  },
  { headerShown: false },
);

export default function CheckInLayout() {
  const inHistory = usePathname().endsWith('/CheckInHistory');
  return (
    <>
      <Stack.Screen options={{ title: inHistory ? '签到历史记录' : '安全值班签到' }} />
      <CheckInTabs />
    </>
  );
}
