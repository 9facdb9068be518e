export { FireAssetManage as default } from '~/services/fire-asset-manage/FireAssetManage';
