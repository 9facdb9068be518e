export { SafeProductionFlaw as default } from '~/services/flaw/flawScreens';
