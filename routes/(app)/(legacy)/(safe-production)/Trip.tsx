export { Trip as default } from '~/services/safe-production/trips/Trip';
