import type { Dayjs } from 'dayjs';

import type { PickDateType } from '~/core/date/dateParts';
import { usePickDate } from '~/core/date/PickDateTimeProvider';

import { getFormatter } from './dateText';
import { Picker, type PickerProps } from './Picker';

export { getFormatter };

export interface MomentPickerProps extends Omit<PickerProps, 'value'> {
  /** A date unless given. */
  type?: PickDateType;
  value?: Dayjs | null;
  onValueChange?: (value: Dayjs) => void;
  formatter?: string;
  /** The earliest and the latest date that can be picked. */
  limit?: readonly [earliest?: Dayjs | null, latest?: Dayjs | null];
  withSeconds?: boolean;
}

/** A box that shows a date or time, and lets the user pick another. */
export function MomentPicker({
  type,
  value,
  onValueChange,
  withSeconds,
  formatter = getFormatter(type, withSeconds),
  limit,
  ...props
}: MomentPickerProps) {
  const pickDate = usePickDate();
  return (
    <Picker
      placeHolder="选择时间"
      value={value?.format(formatter)}
      onPress={() => pickDate({ type, value, min: limit?.[0], max: limit?.[1], withSeconds, onPicked: onValueChange })}
      {...props}
    />
  );
}
