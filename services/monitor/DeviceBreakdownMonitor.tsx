import { MonitorDeviceSelectors } from '~/core/equipment/monitorDevice';
import { MonitorDevicePicker } from '~/core/equipment/MonitorDevicePicker';
import { DeviceMeasureDetail } from '~/core/measure/DeviceMeasureDetail';
import { DeviceMeasureProvider } from '~/core/measure/DeviceMeasureProvider';
import { getMeasureItemsOfBlockList, warning, type MeasureBlock, type MeasureValueFormat } from '~/core/measure/measureItem';
import { useAppSelector } from '~/core/store/hooks';
import { selectMapper } from '~/core/tools/basics';

/** What is shown for 0 and for 1, whether they come as numbers or as texts. */
const states =
  (zero: ReturnType<MeasureValueFormat>, one: typeof zero): MeasureValueFormat =>
  value =>
    selectMapper({ 0: zero, 1: one }, value);

const relay = states(warning('开'), '合');

const blocks: readonly MeasureBlock[] = [
  {
    key: 'base',
    type: 'phase-table',
    data: [
      { name: '电流', prefix: 'GEN_I', t: false, unit: 'A' },
      { name: '温度', a: 'R1_T', b: 'R2_T', c: 'R3_T', unit: '℃' },
      { name: '短路', a: 'R1_STATE', b: 'R2_STATE', c: 'R3_STATE', format: states('正常', warning('故障')) },
    ],
  },
  {
    key: 'extra',
    type: 'list',
    mode: 'separate',
    data: [
      { key: 'R1_Ia', name: '接地电流', unit: 'A' },
      // On other devices this tag is the cabinet's temperature.
      { key: 'R4_T', name: '环境温度', unit: '℃' },
      { key: 'R5_STATE', name: '短路故障继电器状态', format: relay },
      { key: 'R6_STATE', name: '超温故障继电器状态', format: relay },
      { key: 'R4_STATE', name: '接地状态', format: states('正常', warning('异常')) },
    ],
  },
];

const getMeasureKeys = () => getMeasureItemsOfBlockList(blocks).map(({ key }) => key);

/** The monitored device as a fault indicator: short circuits, heat and earth faults. */
export function DeviceBreakdownMonitor() {
  const deviceId = useAppSelector(MonitorDeviceSelectors.currentDeviceId);
  return (
    <DeviceMeasureProvider deviceId={deviceId} getMeasureKeys={getMeasureKeys}>
      <MonitorDevicePicker />
      <DeviceMeasureDetail data={blocks} />
    </DeviceMeasureProvider>
  );
}
