export { BasicElectricityPage as default } from '~/new-app/features/fee/basic/BasicElectricityPage';
