export { PickArchitectureDepartment as default } from '~/services/architecture/pickers/PickTreeNode';
