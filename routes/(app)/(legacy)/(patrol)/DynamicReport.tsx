export { DynamicReport as default } from '~/services/patrol/findings/DynamicReport';
