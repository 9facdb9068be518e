import { NavigationContext, NavigationRouteContext, PreventRemoveContext, type NavigationAction } from 'expo-router/react-navigation';
import { use, useEffect, useId } from 'react';

import { confirm } from '~/core/device/confirm';
import { onBrowserBack } from '~/core/device/useBrowserBack';
import { goBack } from '~/core/navigation/navigation';

import type { FormInstance } from './FormInstance';

const question = {
  title: '提示',
  message: '修改的内容尚未保存，是否放弃修改？',
  yes: '放弃',
  no: '继续编辑',
  style: 'destructive',
} as const;

/** A second press, or another form of the screen, asks nothing more. The phone may take its dialog away unanswered, so that ends soon. */
const ONE_QUESTION = 1000;
let openSince = -Infinity;

/**
 * Holds back whoever leaves the screen of a form with changes of the user's, and asks whether to drop them. It follows the form
 * without drawing the screen again, as the router's own hook would at the first key.
 */
export function useLeaveQuestion<Values extends object>(form: FormInstance<Values>, asks: boolean) {
  const id = useId();
  const screen = use(NavigationContext);
  const routeKey = use(NavigationRouteContext)?.key;
  const setPreventRemove = use(PreventRemoveContext)?.setPreventRemove;

  useEffect(() => {
    if (!asks || !screen || !routeKey || !setPreventRemove) return undefined;
    // A screen may close itself before its submission has ended.
    const isHeld = () => !form.getState().submitting && form.hasEdits();

    async function ask(action: NavigationAction) {
      if (performance.now() - openSince < ONE_QUESTION) return;
      openSince = performance.now();
      const drops = await confirm(question);
      openSince = -Infinity;
      if (!drops) return;
      form.letGo();
      screen!.dispatch(action);
    }

    const endings = [
      // The phone's own back gesture can only be stopped beforehand.
      form.subscribe(({ pristine }) => setPreventRemove(id, routeKey, !pristine), { pristine: true }),
      screen.addListener('beforeRemove', event => {
        if (!isHeld()) return;
        event.preventDefault();
        void ask(event.data.action);
      }),
      // It may lead to another screen of the same form, and then nobody is asked.
      onBrowserBack({ takes: () => screen.isFocused() && isHeld(), onBack: goBack }),
      () => setPreventRemove(id, routeKey, false),
    ];
    return () => endings.forEach(end => end());
  }, [form, asks, id, screen, routeKey, setPreventRemove]);
}
