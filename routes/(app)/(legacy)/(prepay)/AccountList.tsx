export { AccountList as default } from '~/services/prepay/AccountList';
