export { SafeProductionStandardFlaw as default } from '~/services/flaw/flawScreens';
