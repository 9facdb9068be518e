import { MenuPage, type MenuEntry } from '~/core/energy/MenuPage';

const entries: MenuEntry[] = [
  { title: '生产日报维护', screen: 'ProductionReport' },
  { title: '设备异常填报', screen: 'EquipmentExceptions' },
  { title: '设备', group: '/(app)/(legacy)/(energy-consumption)/(equipment)/EquipmentRecord' },
];

export const Mine = () => <MenuPage entries={entries} />;
