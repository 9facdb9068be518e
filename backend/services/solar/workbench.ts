/*
 * Sums up the solar work orders for a workbench: how many of each kind are open, and when the
 * newest was made. The one handler settles which organisation is meant, gathers its stations, and
 * then puts every row of `kinds` through the same filter and count.
 */
import { maxBy } from 'es-toolkit';

import { refuse, type Call } from '../../answer';
import { list, micro } from '../../micro';
import { formatTime } from '../../world/clock';
import { cleanings, pvDefects, pvPatrols } from '../../world/flows/pvOrders';
import { pvRepairs } from '../../world/flows/repairs';
import { chainTo } from '../../world/organisations';
import { stationsUnder } from '../../world/solarStations';

/** By `modelType`: the orders of a kind, and the steps at which they are open. */
const kinds = [
  { modelType: '10', flow: pvRepairs, open: ['gzqx', 'gzgd'] },
  { modelType: '20', flow: pvDefects, open: ['QXXQ', 'QXYS'] },
  { modelType: '30', flow: pvPatrols, open: ['1', '2'] },
  { modelType: '40', flow: cleanings, open: ['10', '20'] },
];

/** A defect at this step was never sent, and no list shows it. */
const TEMPLATE = 'QXTB';

/**
 * Refuses unless the user's own organisation stands in the chain of the one asked for. Without an
 * `orgNo` the user's own is taken.
 */
function summary({ user, args }: Call) {
  const orgNo = String(args.orgNo ?? user.orgNo);
  if (!chainTo(orgNo).some(org => org.orgNo === user.orgNo)) refuse('无权查看该单位');
  const stationIds = stationsUnder(orgNo).map(({ id }) => String(id));
  return list(
    kinds.map(({ modelType, flow, open }) => {
      // Both ids are compared as text, so a numeric id matches its digits.
      const orders = [...flow.list(user)].filter(
        ({ record }) => record.status !== TEMPLATE && stationIds.includes(String(record.factoryId)),
      );
      const totalRecords = orders.filter(({ record }) => open.includes(record.status)).length;
      // Closed orders count here too, unlike in `totalRecords`. With no orders the time stays
      // undefined.
      const newest = maxBy(orders, ({ createdAt }) => createdAt);
      return { modelType, totalRecords, latestCreatedTime: newest && formatTime(newest.createdAt) };
    }),
  );
}

export default () => micro.get('dnp-energy-microservice-business/dnp/home/workbench/list', summary);
