import type { Tab } from '~/core/workflow/WorkflowKind';

import { CheckList } from '../findings/CheckList';
import { PatrolReports } from '../findings/PatrolReport';
import type { RouteColumns } from '../lines';
import { TourTaskStatus } from '../records';
import { PatrolDetail } from '../route/PatrolDetail';
import { PatrolRouteStep } from '../route/PatrolRouteStep';
import type { PatrolValues } from './patrolValues';
import { approval, archiving, checkItemInfo, distributionInfo, routeInfo } from './rows';
import { Signature } from './Signature';

type Tabs = readonly Tab<PatrolValues>[];

const { EXECUTE, APPROE, ARCHIVE } = TourTaskStatus;

const info = { key: 'step0', title: '巡视任务', step: EXECUTE };
const findings = { key: 'step1', title: '巡视记录', step: EXECUTE };
const signing = { key: 'step2', title: '巡视确认', step: EXECUTE, content: Signature };

/** By state, the tab with which it ends. */
const lastTabs: Partial<Record<string, Tab<PatrolValues>>> = {
  [EXECUTE]: signing,
  [APPROE]: { key: 'approve', title: '巡视审核', step: APPROE, content: [approval] },
  [ARCHIVE]: { key: 'approve', title: '巡视归档', step: ARCHIVE, content: [archiving] },
};

export const distributionTabs: Tabs = [{ ...info, content: distributionInfo }, { ...findings, content: PatrolReports }, signing];

export function checkItemTabs(step: string): Tabs {
  const last = lastTabs[step];
  return [{ ...info, content: checkItemInfo }, { ...findings, content: CheckList }, ...(last ? [last] : [])];
}

export function routeTabsOf(route: RouteColumns) {
  const RouteStep = () => <PatrolRouteStep route={route} />;
  const walking: Tabs = [{ ...info, content: routeInfo }, { ...findings, title: '巡视线路', content: RouteStep }, signing];
  const record = { key: 'record', title: '巡视记录', content: PatrolDetail };

  return (step: string): Tabs => {
    if (step === EXECUTE) return walking;
    const last = lastTabs[step];
    if (last) return [record, last];
    return route.showsIdleTasks ? [record] : [];
  };
}
