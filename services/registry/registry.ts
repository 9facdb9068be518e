import { moduleRecords } from './moduleRecords';
import type { AnyModule, GroupModule, ServiceModule } from './serviceModule';

export type { GroupModule, ServiceModule };

const DEFAULT_GROUP = 'DistributionOps';
const DEFAULT_SECTION = { key: '__default', name: '其他' };

const isGroup = (module: AnyModule): module is GroupModule => module.type === 'group';

const byPriority = (one: { priority?: number }, other: { priority?: number }) => (other.priority || 0) - (one.priority || 0);

export const GroupModuleList: readonly GroupModule[] = moduleRecords.filter(isGroup).sort(byPriority);
export const ServiceModuleList: readonly ServiceModule[] = moduleRecords
  .filter((module): module is ServiceModule => !isGroup(module))
  .sort(byPriority);
export const ModuleList: readonly AnyModule[] = [...GroupModuleList, ...ServiceModuleList];

/** By key, groups and services alike. */
export const Modules: Readonly<Record<string, AnyModule | undefined>> = Object.fromEntries(ModuleList.map(module => [module.key, module]));

export interface SectionNode {
  key: string;
  name: string;
  services: readonly { key: string; module: ServiceModule }[];
}

export interface GroupNode {
  key: string;
  module: GroupModule;
  sections: readonly SectionNode[];
}

const servicesIn = (group: string, section: string) =>
  ServiceModuleList.filter(module => (module.group ?? DEFAULT_GROUP) === group && (module.section ?? DEFAULT_SECTION.key) === section);

/** Every group with its sections, the empty ones too, and the services in them. */
export const MoudleTree: readonly GroupNode[] = GroupModuleList.map(module => ({
  key: module.key,
  module,
  sections: [...(module.sections ?? []), DEFAULT_SECTION].map(section => ({
    ...section,
    services: servicesIn(module.key, section.key).map(service => ({ key: service.key, module: service })),
  })),
}));

export function getServiceModule(key: string): ServiceModule {
  const module = Modules[key];
  if (!module || isGroup(module)) throw new Error(`No service module registered with key ${key}`);
  return module;
}

export function getGroupModule(key: string): GroupModule {
  const module = Modules[key];
  if (!module || !isGroup(module)) throw new Error(`No group module registered with key ${key}`);
  return module;
}

export const getGroupModuleOfServiceKey = (key: string) => getGroupModule(getServiceModule(key).group ?? DEFAULT_GROUP);
