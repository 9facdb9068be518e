export { NewsListPage as default } from '~/services/news/NewsListPage';
