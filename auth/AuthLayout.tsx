import { stackLayout } from '~/core/navigation/layouts';

export const AuthLayout = stackLayout({
  'sign-in': { title: '登录', headerShown: false },
  'reset-password': '重置密码',
});
