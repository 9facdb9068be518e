import type { OperationReply } from './endpoints';

export interface Operation {
  /** The command, as it is sent. */
  type: string;
  label: string;
  /** The code under which the device's feedback is asked for; without one there is none. */
  pullType?: string;
  /** Whether the command was issued; unless given, the reply must name an order. */
  isIssued?: (reply: OperationReply) => boolean;
}

const DTU = 'ElectricalFireWarningDeviceDtu';

// prettier-ignore
const table: (Operation & { className: string; devTypes?: string[] })[] = [
  { className: DTU, devTypes: ['10', '20'], type: 'trip', label: '脱扣', pullType: 'tk' },
  { className: DTU, devTypes: ['10', '20'], type: 'reset', label: '复位' },
  { className: DTU, devTypes: ['30'], type: 'start', label: '启动', pullType: 'qd' },
  { className: DTU, devTypes: ['30'], type: 'stop', label: '断开', pullType: 'dk' },
  { className: DTU, devTypes: ['40'], type: 'gzdhreset', label: '设备复位' },
  { className: 'KingdunFireWarningDevice', type: 'mute', label: '消音', isIssued: ({ status }) => String(status) === '1' },
  { className: 'SiterwellFireWarningDevice', type: 'sitermute', label: '消音' },
];

/** In the order of their buttons. */
export const operationsOf = (className?: string, devType = ''): Operation[] =>
  table.filter(row => row.className === className && (row.devTypes?.includes(devType) ?? true));
