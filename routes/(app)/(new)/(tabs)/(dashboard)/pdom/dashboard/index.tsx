export { OPSDashboard as default } from '~/new-app/features/pdom/OPSDashboard';
