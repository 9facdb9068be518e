export { ModelEntity as default } from '~/services/model/editor/ModelEntity';
