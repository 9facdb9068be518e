export { CleanTaskVerifyPage as default } from '~/new-app/features/pv-tasks/clean/screens';
