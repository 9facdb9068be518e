export { PVFlawDetail as default } from '~/services/flaw/flawScreens';
