export { CommonScan as default } from '~/core/scan/CommonScan';
