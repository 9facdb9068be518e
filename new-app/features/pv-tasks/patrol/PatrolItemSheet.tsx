import { View } from 'react-native';

import { Form } from '~/core/form/Form';
import { waitForUploads } from '~/core/form/submit';
import { useScreenForm } from '~/core/form/useScreenForm';
import { useOneAtATime } from '~/core/state/useOneAtATime';
import { useConstant, useValue } from '~/core/tools/reactHooks';
import * as Sheet from '~/core/ui/BottomSheet';
import { Button } from '~/core/ui/Button';
import { cn } from '~/core/ui/cn';
import { ItemField, type FieldProps } from '~/core/ui/FormRows';

import { useLastingSheet } from '../order/useLastingSheet';
import { OrderRows, type Section } from '../rows/OrderRows';
import { itemLooks } from './Catalogue';
import { PVPatrolItemStatus, type PVPatrolTaskErrorEntry } from './record';

const StatusField = (props: FieldProps) => (
  <ItemField {...props}>
    {({ input: { value, onChange } }) => (
      <View className="flex-row gap-3">
        {Object.entries(itemLooks).map(([status, { label, fill }]) => (
          <Button
            key={status}
            role="radio"
            aria-checked={status === value}
            size="sm"
            variant={status === value ? 'default' : 'outline'}
            className={cn('flex-1', status === value && fill)}
            onPress={() => onChange(status)}
          >
            {label}
          </Button>
        ))}
      </View>
    )}
  </ItemField>
);

const rows: Section<PVPatrolTaskErrorEntry>['rows'] = [
  { label: '状态', name: 'itemStatus', control: 'own', Field: StatusField },
  { label: '记录', name: 'remark', multiline: true, returnKeyType: 'done', submitBehavior: 'blurAndSubmit' },
  { label: '附件', name: 'errorpicurls', control: 'photos' },
];

function check({ itemStatus, remark, errorpicurls }: PVPatrolTaskErrorEntry, pictureRequired: boolean) {
  const isAbnormal = itemStatus === PVPatrolItemStatus.error;
  return {
    remark: isAbnormal && !remark?.trim() ? '请输入记录' : undefined,
    errorpicurls: (isAbnormal || pictureRequired) && !errorpicurls?.length ? '请上传附件' : undefined,
  };
}

interface PatrolItemSheetProps {
  orderId: string;
  /** What has been recorded of the item so far. */
  entry: PVPatrolTaskErrorEntry;
  /** A normal item needs a photo too. */
  pictureRequired: boolean;
  onConfirm: (entry: PVPatrolTaskErrorEntry) => void;
}

/** Records one item, in a form of its own. It opens when it is first drawn; closing it records nothing. */
export function PatrolItemSheet({ orderId, entry, pictureRequired, onConfirm }: PatrolItemSheetProps) {
  const { sheet, isOpen, setIsOpen } = useLastingSheet(true);
  const isStillOpen = useValue(isOpen);
  const form = useScreenForm<PVPatrolTaskErrorEntry>({
    initialValues: useConstant(() => ({ ...entry, itemStatus: entry.itemStatus || PVPatrolItemStatus.normal })),
    validate: values => check(values, pictureRequired),
    // Closing the sheet keeps for the item's next opening what was not confirmed.
    asksToLeave: false,
    keeps: { record: `${orderId} ${entry.code}`, isNew: false },
    onSubmit(values, self) {
      onConfirm(values);
      self.letGo();
      setIsOpen(false);
    },
  });
  const [confirm, isWaiting] = useOneAtATime(async () => {
    // A photo that is still on its way counts.
    if ((await waitForUploads(form)) && isStillOpen.current) void form.submit();
  });

  return (
    <Sheet.Root {...sheet}>
      <Sheet.Content handleKeyboard>
        <Sheet.View>
          <Sheet.Header>
            <Sheet.Title>巡视</Sheet.Title>
          </Sheet.Header>
          <Form form={form}>
            <OrderRows rows={rows} />
          </Form>
          <Sheet.Footer className="border-t-0">
            <Button className="flex-1" pending={isWaiting} disabled={isWaiting} onPress={() => void confirm()}>
              确认
            </Button>
          </Sheet.Footer>
        </Sheet.View>
      </Sheet.Content>
    </Sheet.Root>
  );
}
