export { HazardDetailPage as default } from '~/new-app/features/hazard/HazardDetailPage';
