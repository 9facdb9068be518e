export { Preview as default } from '~/tabs/preview/Preview';
