export { AppDownloadShare as default } from '~/tabs/preview/AppDownloadShare';
