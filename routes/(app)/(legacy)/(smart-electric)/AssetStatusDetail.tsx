export { AssetStatusDetail as default } from '~/services/smart-electric/AssetStatusDetail';
