export { StationDashboardPage as default } from '~/new-app/features/pv/StationDashboardPage';
