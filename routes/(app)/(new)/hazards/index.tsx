export { HazardsPage as default } from '~/new-app/features/hazard/HazardsPage';
