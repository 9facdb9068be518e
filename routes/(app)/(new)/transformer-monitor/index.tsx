export { TransformerMonitorPage as default } from '~/new-app/features/transformer/TransformerMonitorPage';
