export { ModelNode as default } from '~/services/model/browser/ModelNode';
