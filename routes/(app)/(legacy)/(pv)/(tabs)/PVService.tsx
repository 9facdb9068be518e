export { Tasks as default } from '~/services/pv/Tasks';
