export { CommonWebpage as default } from '~/shell/CommonWebpage';
