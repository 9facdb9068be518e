export { Step0 as default } from '~/auth/reset-password/Step0';
