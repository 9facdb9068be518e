export { DepartmentMain as default } from '~/services/architecture/department/DepartmentMain';
