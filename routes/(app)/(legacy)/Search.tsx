export { Search as default } from '~/services/search/Search';
