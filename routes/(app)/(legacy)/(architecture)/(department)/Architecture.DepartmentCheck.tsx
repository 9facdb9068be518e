export { DepartmentCheck as default } from '~/services/architecture/department/DepartmentCheck';
