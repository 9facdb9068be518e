export { Prepay as default } from '~/services/prepay/home/Prepay';
