export { BalanceBigChart as default } from '~/core/energy/BalanceBigChart';
