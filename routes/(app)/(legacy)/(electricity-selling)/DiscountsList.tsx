export { DiscountsList as default } from '~/services/electricity-selling/monthly/elecDetailLists';
