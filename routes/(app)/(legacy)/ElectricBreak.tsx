export { ElectricBreak as default } from '~/services/monitor/switching/ElectricBreak';
