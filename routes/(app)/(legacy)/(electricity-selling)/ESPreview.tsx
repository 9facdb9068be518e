export { ESPreview as default } from '~/services/electricity-selling/preview/ESPreview';
