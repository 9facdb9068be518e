export { PrivacyAndPermissions as default } from '~/auth/PrivacyAndPermissions';
