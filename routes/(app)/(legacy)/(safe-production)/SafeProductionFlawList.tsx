export { SafeProductionFlawList as default } from '~/services/flaw/flawLists';
