export { MapNavigation as default } from '~/core/map/MapNavigation';
