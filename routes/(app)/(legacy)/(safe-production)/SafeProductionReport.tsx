export { PointReport as default } from '~/services/patrol/route/PointReport';
