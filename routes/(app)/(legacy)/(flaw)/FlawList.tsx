export { FlawList as default } from '~/services/flaw/flawLists';
