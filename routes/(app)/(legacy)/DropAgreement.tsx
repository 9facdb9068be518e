export { DropAgreement as default } from '~/auth/DropAgreement';
