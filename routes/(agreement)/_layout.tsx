export { AgreementLayout as default } from '~/shell/agreement/AgreementLayout';
