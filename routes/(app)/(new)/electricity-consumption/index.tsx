export { ElectricityConsumptionPage as default } from '~/new-app/features/fee/consumption/ElectricityConsumptionPage';
