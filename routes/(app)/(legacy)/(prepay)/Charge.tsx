export { Charge as default } from '~/services/prepay/recharge/Charge';
