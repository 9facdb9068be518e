export { AccountStatementList as default } from '~/services/electricity-selling/monthly/AccountStatementList';
