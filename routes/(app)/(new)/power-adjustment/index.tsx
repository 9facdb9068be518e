export { PowerAdjustmentPage as default } from '~/new-app/features/fee/adjustment/PowerAdjustmentPage';
