import { MenuPage, type MenuEntry } from '~/core/energy/MenuPage';

const entries: MenuEntry[] = [
  { title: '设备', group: '/(app)/(legacy)/(architecture)/(equipment)/Architecture.EquipmentRecord' },
  { title: '部门', group: '/(app)/(legacy)/(architecture)/(department)/Architecture.DepartmentMain' },
  { title: '报表', screen: 'ReportForm' },
];

export const Mine = () => <MenuPage entries={entries} />;
