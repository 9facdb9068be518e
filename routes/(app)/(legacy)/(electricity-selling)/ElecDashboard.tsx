export { ElecDashboard as default } from '~/services/electricity-selling/dashboard/ElecDashboard';
