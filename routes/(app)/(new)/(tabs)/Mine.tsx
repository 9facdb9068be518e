export { Mine as default } from '~/tabs/mine/Mine';
