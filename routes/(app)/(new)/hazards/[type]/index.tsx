export { HazardTypePage as default } from '~/new-app/features/hazard/HazardTypePage';
