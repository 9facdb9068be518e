import { getGroupModuleOfServiceKey } from '~/services/registry/registry';
import type { AnyModule } from '~/services/registry/serviceModule';

export interface FoundService {
  module: AnyModule;
  name: string;
}

const groupOf = ({ type, key, name }: AnyModule) => (type === 'group' ? name : getGroupModuleOfServiceKey(key).name);

/** The modules whose names hold the text. Two of one name are told apart by their groups. */
export function findServices(text: string, modules: readonly AnyModule[]): readonly FoundService[] {
  const found = modules.filter(({ name }) => name.includes(text)).map(module => ({ module, name: module.name }));
  found.forEach((one, at) => {
    for (const other of found.slice(at + 1)) {
      if (one.name !== other.name) continue;
      one.name += `(${groupOf(one.module)})`;
      other.name += `(${groupOf(other.module)})`;
    }
  });
  return found;
}
