export { BalanceBigChart as default } from '~/services/energy/BalanceBigChart';
