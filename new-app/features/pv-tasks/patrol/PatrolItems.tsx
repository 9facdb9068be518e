import { useQuery } from '@tanstack/react-query';
import { router, useNavigation } from 'expo-router';
import { useState } from 'react';
import { View } from 'react-native';

import { useFormValue } from '~/core/form/useFormValue';
import { notifyError } from '~/core/kit/errorNotice';
import { queryClient } from '~/core/query/queryClient';
import { useOneAtATime } from '~/core/state/useOneAtATime';
import { BottomSheetHeader, BottomSheetTitle, BottomSheetView } from '~/core/ui/BottomSheet';
import { Button } from '~/core/ui/Button';
import { Fade } from '~/core/ui/Fade';
import { FormControlProvider } from '~/core/ui/FormControlProvider';
import { Text } from '~/core/ui/Text';

import { ImageVerifyType } from '../endpoints';
import type { OpenOrder } from '../order/OrderKind';
import { ActionBar, HeaderSheet, RetryBar } from '../order/pieces';
import { pathOf } from '../order/presetStep';
import { queryPVImageVerifyConfig } from '../queries';
import { OrderRows } from '../rows/OrderRows';
import { Catalogue, ItemStatus } from './Catalogue';
import { PatrolItemSheet } from './PatrolItemSheet';
import { queryPVPatrolTaskEntries } from './queries';
import { findingOf, pathOfFinding, type CatalogueItem, type PVPatrolTaskErrorEntry, type PVPatrolTaskValues } from './record';
import { contentSection } from './sections';
import { UnsavedGuard } from './UnsavedGuard';

type Order = OpenOrder<PVPatrolTaskValues>;

/**
 * Whether every item of the catalogue has been recorded, drawn or not. A toast tells why not. Who has left the screen meanwhile goes no
 * further, and hears nothing of it.
 */
export function usePatrolCheck({ form }: Order) {
  const { isFocused } = useNavigation();
  return async () => {
    try {
      const groups = await queryClient.ensureQueryData(queryPVPatrolTaskEntries());
      if (!isFocused()) return false;
      const { values } = form.getState();
      if (groups.every(({ children }) => children.every(({ code }) => findingOf(values.errorDevMap, code)?.itemStatus))) return true;
      notifyError('请确认所有巡视项');
    } catch (error) {
      if (isFocused()) notifyError(error);
    }
    return false;
  };
}

interface PatrolItemProps {
  item: CatalogueItem;
  /** Somebody has tried to go on. */
  isChecked: boolean;
  disabled: boolean;
  onEdit: () => void;
}

function PatrolItem({ item, isChecked, disabled, onEdit }: PatrolItemProps) {
  const status = useFormValue(values => findingOf(values.errorDevMap, item.code)?.itemStatus);
  return (
    <>
      <View className="flex-row items-center gap-2">
        <ItemStatus status={status} />
        <Text className="flex-1">{item.name}</Text>
        <Button variant="outline" size="sm" textClassName="text-primary" disabled={disabled} onPress={onEdit}>
          巡视
        </Button>
      </View>
      <Fade>{isChecked && !status && <Text className="pl-14 text-xs text-destructive">当前项未巡视</Text>}</Fade>
    </>
  );
}

/** The first half of a patrol's handling: item by item. It sends nothing. */
export function PatrolItems({ order, isAtStep }: { order: Order; isAtStep: boolean }) {
  const { form, record, error } = order;
  const photoRule = useQuery(queryPVImageVerifyConfig()).data;
  const [edited, setEdited] = useState<{ entry: PVPatrolTaskErrorEntry; opening: number }>();
  const findings = () => form.getState().values.errorDevMap;
  const edit = ({ code }: CatalogueItem) =>
    setEdited(last => ({ entry: findingOf(findings(), code) ?? { code }, opening: (last?.opening ?? 0) + 1 }));

  const check = usePatrolCheck(order);
  const [isChecked, setIsChecked] = useState(false);
  const [goOn, isChecking] = useOneAtATime(async () => {
    if (await check()) router.navigate(pathOf(order, 'handle'));
    // Nobody has passed over the items of a catalogue that failed to load.
    else setIsChecked(queryClient.getQueryData(queryPVPatrolTaskEntries().queryKey) !== undefined);
  });

  return (
    <View className="flex-1 bg-background">
      <Catalogue renderItem={item => <PatrolItem item={item} isChecked={isChecked} disabled={!isAtStep} onEdit={() => edit(item)} />} />
      {!record && error ? (
        <RetryBar {...order} />
      ) : (
        <ActionBar>
          <Button className="flex-1" disabled={!isAtStep || isChecking} onPress={() => void goOn()}>
            下一步
          </Button>
        </ActionBar>
      )}
      {edited && (
        <PatrolItemSheet
          key={edited.opening}
          orderId={order.uuid}
          entry={edited.entry}
          pictureRequired={photoRule === ImageVerifyType.ALL}
          onConfirm={entry => form.change(pathOfFinding(findings(), entry), entry)}
        />
      )}
      <HeaderSheet button="工单详情">
        <BottomSheetView>
          <BottomSheetHeader>
            <BottomSheetTitle>工单详情</BottomSheetTitle>
          </BottomSheetHeader>
          <FormControlProvider readOnly disableRules>
            <OrderRows {...contentSection} />
          </FormControlProvider>
        </BottomSheetView>
      </HeaderSheet>
      <UnsavedGuard order={order} />
    </View>
  );
}
