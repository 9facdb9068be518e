export { AccountReport as default } from '~/services/electricity-selling/statement/AccountReport';
