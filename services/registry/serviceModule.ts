import type { ReactNode } from 'react';
import type { ImageSourcePropType } from 'react-native';

import type { CatalogueItem } from '~/core/catalogue/catalogue';
import type { AppStore, RootState } from '~/core/store/AppStore';

import type { ServiceItemProps } from './ServiceItem';

interface Module extends CatalogueItem {
  displayIconSource: ImageSourcePropType;
  /** Those with a higher one come first. */
  priority?: number;
  /** On the tile, in place of `name`. */
  displayName?: string;
  /** Where some users start at another screen than `href`: their address. */
  ownHref?: (state: RootState) => string | undefined;
  /** A task to run when there is no `href`. */
  onAction?: (context: object) => Generator<unknown, unknown>;
  /** An action for the legacy store when there is no task either; without one, `route` opens. */
  action?: Parameters<AppStore['dispatch']>[0];
  /** Draws the tile in place of `ServiceItem`. */
  renderServiceItem?: (props: ServiceItemProps) => ReactNode;
}

/** A feature, as a card of the home. */
export interface GroupModule extends Module {
  type: 'group';
  description: string;
  /** In the order of the screens. */
  sections?: readonly { key: string; name: string }[];
}

/** A service, as a tile. */
export interface ServiceModule extends Module {
  type?: 'service';
  /** "DistributionOps" unless given. */
  group?: string;
  section?: string;
}

/** A record of the registry, or one that a screen makes up in its likeness, such as a tile "更多". */
export type AnyModule = GroupModule | ServiceModule;

export const servicesOf = (group: string, services: readonly ServiceModule[]): readonly ServiceModule[] =>
  services.map(service => ({ group, ...service }));
