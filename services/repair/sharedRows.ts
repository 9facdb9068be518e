import type { DeviceFieldValue } from '~/core/equipment/FieldDevicePicker';
import type { Row } from '~/core/fields/FormRows';
import { TO_THE_SECOND } from '~/core/workflow/defaults';

import { FieldStation } from './FieldStation';
import type { DebugRecord } from './records';

/** A person, department or unit, as the form holds it. */
export type Named = Pick<DeviceFieldValue, 'id' | 'name'>;

export const CHOOSE = { placeHolder: '请选择' };
export const TIME = { control: 'date', type: 'datetime', formatter: TO_THE_SECOND } as const;
export const PERSON = { control: 'person', type: 'USER', ...CHOOSE } as const;

/** The unit of an order or a fault record. */
export const unitRows = [
  { name: 'factoryNode', label: '用电单位', control: 'own', Field: FieldStation },
  { name: 'address', label: '地址', placeholder: '请输入地址' },
  { name: 'contactname', label: '联系人', placeholder: '请输入联系人' },
  { name: 'telephone', label: '联系电话', placeholder: '请输入联系电话', keyboardType: 'phone-pad', rules: { type: 'phone' } },
] as const satisfies Row<DebugRecord & { factoryNode?: Named }>[];
