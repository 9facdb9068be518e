export { StationSettlementsPage as default } from '~/new-app/features/pv-statement/settlement/pages';
