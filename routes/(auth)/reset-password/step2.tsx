export { Step2 as default } from '~/auth/reset-password/Step2';
