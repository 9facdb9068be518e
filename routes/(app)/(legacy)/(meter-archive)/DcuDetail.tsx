export { DcuDetail as default } from '~/services/meter-archive/forms/DcuDetail';
