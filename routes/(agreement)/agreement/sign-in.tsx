export { SignAgreement as default } from '~/shell/agreement/SignAgreement';
