import { stackLayout } from '~/core/navigation/layouts';

export const unstable_settings = { initialRouteName: 'step0' };

const ResetPasswordLayout = stackLayout({}, { headerShown: false });

export default ResetPasswordLayout;
