/*
 * Lays out the two monitoring tabs, handing guardedTabsLayout the entrypoints that each leads to;
 * `pdom` is itself a layout with tabs of its own.
 */
import { PDOMDeviceMonitor, PVMonitor, Wiring } from '~/new-app/main/entrypoints';
import { guardedTabsLayout } from '~/new-app/main/guardedTabsLayout';
import { primaryTabScreenOptions } from '~/new-app/main/topTabOptions';

const MonitorLayout = guardedTabsLayout(
  {
    pdom: { title: '配电监测', leadsTo: [PDOMDeviceMonitor, Wiring] },
    'pv/monitor/index': { title: '光伏监测', leadsTo: [PVMonitor] },
  },
  primaryTabScreenOptions,
);

export default MonitorLayout;
