export { NewsViewPage as default } from '~/services/news/NewsViewPage';
