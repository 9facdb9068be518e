export { PrepayWaterDailyListScreen as default } from '~/services/prepay/daily/DailyList';
