export { DeleteAccount as default } from '~/auth/DeleteAccount';
