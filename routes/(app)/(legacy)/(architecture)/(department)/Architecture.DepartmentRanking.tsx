export { DepartmentRanking as default } from '~/services/architecture/department/DepartmentRanking';
