export { Step1 as default } from '~/auth/reset-password/Step1';
