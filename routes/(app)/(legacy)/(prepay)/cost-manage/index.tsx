export { CostManage as default } from '~/services/prepay/cost-manage/CostManage';
