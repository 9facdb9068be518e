export { ElectricPowerRepair as default } from '~/services/safe-production/workTickets';
