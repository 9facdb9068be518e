export { PrepayElecDailyListScreen as default } from '~/services/prepay/daily/DailyList';
