export { AllService as default } from '~/services/registry/AllService';
