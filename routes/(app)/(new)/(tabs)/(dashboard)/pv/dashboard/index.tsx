export { PVDashboardPage as default } from '~/new-app/features/pv/PVDashboardPage';
