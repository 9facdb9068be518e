/*
 * Lays out the inner tabs under `pdom`, in the secondary style; their two entrypoints are together
 * those that the outer `pdom` tab lists.
 */
import { PDOMDeviceMonitor, Wiring } from '~/new-app/main/entrypoints';
import { guardedTabsLayout } from '~/new-app/main/guardedTabsLayout';
import { secondaryTabScreenOptions } from '~/new-app/main/topTabOptions';

const PdomMonitorLayout = guardedTabsLayout(
  {
    'monitor/index': { title: '实时监控', leadsTo: [PDOMDeviceMonitor] },
    'wiring/index': { title: '一次图', leadsTo: [Wiring] },
  },
  secondaryTabScreenOptions,
);

export default PdomMonitorLayout;
