export { Flaw as default } from '~/services/flaw/flawScreens';
