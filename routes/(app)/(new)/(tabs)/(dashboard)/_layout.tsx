export { DashboardLayout as default } from '~/new-app/main/DashboardLayout';
