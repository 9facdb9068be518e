export { ResetForm as ResetPasswordLayout } from './ResetForm';
