export { TransformerDetailPage as default } from '~/new-app/features/transformer/TransformerDetailPage';
