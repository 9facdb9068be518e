export { CommonWebpage as default } from '~/core/navigation/CommonWebpage';
