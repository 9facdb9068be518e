export { PickArchitectureSystem as default } from '~/services/architecture/pickers/PickTreeNode';
