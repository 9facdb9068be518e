export { PermissionManager as default } from '~/auth/PermissionManager';
