export { ChargeResult as default } from '~/services/prepay/recharge/ChargeResult';
