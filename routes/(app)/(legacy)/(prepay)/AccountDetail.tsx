export { AccountDetail as default } from '~/services/prepay/AccountDetail';
