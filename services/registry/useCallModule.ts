import { router } from 'expo-router';

import { isNavigationAction } from '~/core/navigation/navigation';
import { normalizeParams } from '~/core/navigation/params';
import { useAppStore } from '~/core/store/hooks';
import { useFunc } from '~/core/tools/reactHooks';
import { useStat } from '~/services/usage/useStat';

import { Modules } from './registry';
import type { AnyModule } from './serviceModule';
import { ServicesSelector } from './ServicesSelector';

const actionContext = {
  get navigation(): never {
    throw new Error('Access navigation in onAction is deprecated');
  },
};

/** Opens modules. It asks for no permission: tiles show only what the user may open. */
export function useCallModule() {
  const store = useAppStore();
  const stat = useStat();

  return useFunc((module: AnyModule) => {
    const { key, name: title, onAction, action, route } = module;
    const href = module.ownHref?.(store.getState()) ?? module.href;
    const open = (pathname: string, params?: object) => router.navigate({ pathname, params: { title, ...params } }, { withAnchor: true });

    if (Modules[key]) stat.hintTargetModule(module);
    if (href) {
      if (typeof href === 'string') open(href);
      // Registered afresh each time, as the entry ends with the screen.
      else open(href.pathname, href.params && normalizeParams(href.params));
    } else if (onAction) {
      store.runSaga(onAction, actionContext);
    } else if (action) {
      if (isNavigationAction(action)) throw new Error('Assign navigation action as action property of service module is deprecated');
      store.dispatch(action);
    } else if (route?.length) {
      open([route].flat()[0]!);
    } else if (module.type === 'group' && ServicesSelector.isGroupSubmoduleAvailable(store.getState(), key)) {
      router.navigate({ pathname: 'AllService', params: { defaultGroupKey: key } });
    }
  });
}
