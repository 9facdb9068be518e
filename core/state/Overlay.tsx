import { Portal, PortalHost } from '@rn-primitives/portal';
import { LocalRouteParamsContext } from 'expo-router/build/Route';
import { NavigationContext, NavigationRouteContext } from 'expo-router/react-navigation';
import { use, useId, useState, type Context, type ReactNode } from 'react';

const carried: Context<unknown>[] = [];

/** An overlay is drawn outside its screen: contexts that it should read there all the same are named here. */
export function carryContext<T>(context: Context<T>) {
  carried.push(context as Context<unknown>);
  return context;
}

carryContext(NavigationContext);
carryContext(NavigationRouteContext);
carryContext(LocalRouteParamsContext);

/** Draws its children above every screen, the newest on top. */
export function Overlay({ children }: { children: ReactNode }) {
  // Fixed at mount: another context around the children would build them anew.
  const [contexts] = useState(() => [...carried]);
  let content = children;
  for (const Carried of contexts) content = <Carried value={use(Carried)}>{content}</Carried>;
  return <Portal name={useId()}>{content}</Portal>;
}

/** Where overlays appear; mounted once at the root, after the screens. */
export const OverlayHost = () => <PortalHost />;
