/*
 * Ties each kind of order to its entrypoint, model type, picture and counting hook, so that the
 * workspace page can draw all kinds with the same component. The hooks take the query options of
 * the task features and boil the replies down with `select`, which leaves the cached replies as
 * they are for other readers. The order of the array is the order of the cards.
 */
import { useInfiniteQuery, useQuery } from '@tanstack/react-query';
import { sumBy } from 'es-toolkit';
import type { ImageSourcePropType } from 'react-native';

import { queryCleanTaskStatusSummary } from '~/new-app/features/pv-tasks/clean/queries';
import { infiniteQueryPVFlawTaskList } from '~/new-app/features/pv-tasks/flaw/queries';
import { queryPVPatrolTaskCountGroupByStatus } from '~/new-app/features/pv-tasks/patrol/queries';
import { queryRepairTaskStatusCount } from '~/new-app/features/pv-tasks/repair/queries';
import { PVClean, PVFlaw, PVPatrol, PVRepair, type Entrypoint } from '~/new-app/main/entrypoints';

import { TaskModelType } from './endpoints';

export interface OrderKind {
  entrypoint: Entrypoint;
  modelType: string;
  icon: ImageSourcePropType;
  /** Of the open orders of one station, or of all. It shares its query with the kind's list. */
  useCount: (stationId?: string) => { data?: number; refetch: () => unknown };
}

/**
 * A missing count adds 0: rows of 3, null and 2 give 5, and no rows give 0.
 */
const ordersIn = (rows: { orderCount?: number | null }[]) => sumBy(rows, ({ orderCount }) => orderCount ?? 0);

const usePatrolCount = (factoryId?: string) => useQuery({ ...queryPVPatrolTaskCountGroupByStatus({ factoryId }), select: ordersIn });

/**
 * Reads the total that the first page reports instead of adding up rows, so further pages loaded
 * by the list do not change it. Without a page the count is undefined.
 */
const useFlawCount = (factoryId?: string) =>
  useInfiniteQuery({ ...infiniteQueryPVFlawTaskList({ factoryId }), select: ({ pages }) => pages[0]?.totalCount });

/**
 * These rows carry their figure in `total` and not in `orderCount`, so `ordersIn` does not fit
 * them.
 */
const useRepairCount = (id?: string) =>
  useQuery({ ...queryRepairTaskStatusCount(id), select: rows => sumBy(rows, ({ total }) => total ?? 0) });

const useCleanCount = (id?: string) => useQuery({ ...queryCleanTaskStatusSummary(id), select: ordersIn });

export const orderKinds: readonly OrderKind[] = [
  { entrypoint: PVPatrol, modelType: TaskModelType.patrol, icon: require('./img/ic_patrol.png'), useCount: usePatrolCount },
  { entrypoint: PVFlaw, modelType: TaskModelType.flaw, icon: require('./img/ic_flaw.png'), useCount: useFlawCount },
  { entrypoint: PVRepair, modelType: TaskModelType.repair, icon: require('./img/ic_repair.png'), useCount: useRepairCount },
  { entrypoint: PVClean, modelType: TaskModelType.clean, icon: require('./img/ic_clean_task.png'), useCount: useCleanCount },
];
