import { DateWheels, useDateWheels } from '~/core/date/DateWheels';
import { usePickDate, type PickDateRequest } from '~/core/date/PickDateTimeProvider';
import { useConstant } from '~/core/tools/reactHooks';

import { BottomSheetClose, BottomSheetFooter } from './BottomSheet';
import { Button } from './Button';
import { Pressable, type PressableProps } from './Pressable';
import { TitledSheet } from './TitledSheet';

/** Nothing is reported before "确认". What it was opened for stays, though the form beneath moves on. */
function InlineDateTimePicker({ request: given }: { request: PickDateRequest }) {
  const request = useConstant(() => given);
  const [date, wheels] = useDateWheels(request);
  return (
    <>
      <DateWheels {...wheels} />
      <BottomSheetFooter>
        <BottomSheetClose asChild onPress={() => request.onPicked?.(date)}>
          <Button className="flex-1">确认</Button>
        </BottomSheetClose>
      </BottomSheetFooter>
    </>
  );
}

export interface DateSelectProps extends Omit<PressableProps, 'onPress'> {
  request: PickDateRequest;
  title?: string;
}

/** Opens the common date picker, or for a date with its time, and a time with seconds, a sheet with a title of its own. */
export function DateSelect({ request, title, ...trigger }: DateSelectProps) {
  const pickDate = usePickDate();
  const { type, withSeconds } = request;
  if (type !== 'datetime' && !(type === 'time' && withSeconds)) return <Pressable {...trigger} onPress={() => pickDate(request)} />;
  return (
    <TitledSheet dragsByHandleOnly title={title ?? (type === 'time' ? '选择时间' : '选择日期和时间')} trigger={trigger}>
      <InlineDateTimePicker request={request} />
    </TitledSheet>
  );
}
