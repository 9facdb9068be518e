export { SafeProductionStandardFlawList as default } from '~/services/flaw/flawLists';
