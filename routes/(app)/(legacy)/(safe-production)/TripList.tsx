export { TripList as default } from '~/services/safe-production/trips/TripList';
