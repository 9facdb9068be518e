export { ResetPasswordLayout as default } from '~/auth/reset-password/ResetPasswordLayout';
/**
 * Opening a later step by its address puts `step0` beneath it.
 */
export const unstable_settings = { initialRouteName: 'step0' };
