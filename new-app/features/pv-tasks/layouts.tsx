import type { ComponentType } from 'react';

import { late } from '~/core/state/late';
import { Waiting } from '~/shell/Waiting';

// A browser loads all layouts at once, and these would bring the form engine along.
const lateLayout = (load: () => Promise<ComponentType>) => late(async () => ({ default: await load() }), <Waiting />);

export const CleanTaskLayout = lateLayout(async () => (await import('./clean/screens')).CleanTaskLayout);
export const PVFlawTaskLayout = lateLayout(async () => (await import('./flaw/screens')).PVFlawTaskLayout);
export const PVPatrolTaskLayout = lateLayout(async () => (await import('./patrol/screens')).PVPatrolTaskLayout);
export const RepairTaskLayout = lateLayout(async () => (await import('./repair/screens')).RepairTaskLayout);
