export { PVFlaw as default } from '~/services/flaw/flawLists';
