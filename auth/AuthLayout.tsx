import { BackButton } from '~/core/navigation/headers';
import { stackLayout } from '~/core/navigation/layouts';

export const AuthLayout = stackLayout({
  'sign-in': { title: '登录', headerShown: false },
  // The stack's own button would leave all steps at once.
  'reset-password': { title: '重置密码', headerLeft: BackButton },
});
