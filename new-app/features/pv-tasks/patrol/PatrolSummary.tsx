import { useState } from 'react';
import { View } from 'react-native';

import { useSceneChange } from '~/core/device/secondTap';
import { useFieldValue } from '~/core/form/useFormValue';
import { UploadGrid } from '~/core/media/UploadGrid';
import { storageBinding } from '~/core/media/useGridUploads';
import * as Sheet from '~/core/ui/BottomSheet';
import { FormControlProvider } from '~/core/ui/FormControlProvider';
import { PickerRow } from '~/core/ui/FormRows';
import { FormDivider } from '~/core/ui/FormValue';
import { ChevronDown, ChevronUp } from '~/core/ui/icons';
import { Pressable } from '~/core/ui/Pressable';
import { SvgIcon } from '~/core/ui/SvgIcon';
import { Text } from '~/core/ui/Text';

import { useLastingSheet } from '../order/useLastingSheet';
import { Catalogue, ItemStatus } from './Catalogue';
import { findingOf, type CatalogueItem, type Findings, type PVPatrolTaskErrorEntry } from './record';

export const SUMMARY_HEIGHT = '85%';

function PatrolSummaryItem({ item, value }: { item: CatalogueItem; value?: PVPatrolTaskErrorEntry }) {
  const [isOpen, setIsOpen] = useState(false);
  useSceneChange(isOpen);
  const [remark, photos] = [value?.remark, value?.errorpicurls ?? []];
  return (
    <>
      <View className="min-h-8 flex-row items-center gap-2">
        <ItemStatus status={value?.itemStatus} />
        <Text className="flex-1">{item.name}</Text>
        {(!!remark || photos.length > 0) && (
          <Pressable aria-label={isOpen ? '收起' : '展开'} hitSlop={8} className="p-1.5" onPress={() => setIsOpen(!isOpen)}>
            <SvgIcon as={isOpen ? ChevronUp : ChevronDown} className="size-5 text-label" />
          </Pressable>
        )}
      </View>
      {isOpen && (
        <View className="gap-2 py-1 pl-14">
          {!!remark && <Text className="text-sm text-muted-foreground">记录：{remark}</Text>}
          <UploadGrid readOnly binding={storageBinding} value={photos} />
        </View>
      )}
    </>
  );
}

/** What was found at each item, as the body of a sheet. */
export const PatrolSummary = ({ findings }: { findings?: Findings }) => (
  <Catalogue
    as={Sheet.BottomSheetSectionList}
    header={
      <Sheet.Header>
        <Sheet.Title>巡视记录</Sheet.Title>
      </Sheet.Header>
    }
    renderItem={item => <PatrolSummaryItem item={item} value={findingOf(findings, item.code)} />}
  />
);

/** Opens the summary from among rows that may only be read. */
export function PatrolSummaryRow() {
  const { sheet } = useLastingSheet();
  const findings = useFieldValue<Findings | undefined>('errorDevMap');
  return (
    <FormControlProvider root>
      <Sheet.Root {...sheet} snapPoints={SUMMARY_HEIGHT}>
        <Sheet.Trigger asChild>
          <PickerRow label="巡视记录" placeholder="" />
        </Sheet.Trigger>
        <Sheet.Content>
          <PatrolSummary findings={findings} />
        </Sheet.Content>
      </Sheet.Root>
      <FormDivider />
    </FormControlProvider>
  );
}
