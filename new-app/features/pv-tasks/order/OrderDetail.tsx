import { router } from 'expo-router';
import { Fragment, type ReactNode } from 'react';
import { ScrollView, View } from 'react-native';

import { Button } from '~/core/ui/Button';

import { OrderRows } from '../rows/OrderRows';
import type { OpenOrder, Step } from './OrderKind';
import { ActionBar, RetryBar, Unloaded } from './pieces';
import { pathOf, presetStep } from './presetStep';
import { ReadOnlyOrder } from './ReadOnlyOrder';

function StepButtons<Values extends object>({
  order,
  step,
  disabled,
}: {
  order: OpenOrder<Values>;
  step: Step<Values>;
  disabled: boolean;
}) {
  const screen = pathOf(order, step.screen);
  // The step reads its result from the form alone: anybody can write an address that ends in "pass=1".
  function open(passes?: boolean) {
    presetStep(order, step, passes);
    router.navigate(passes === undefined ? screen : `${screen}?pass=${Number(passes)}`);
  }
  return typeof step.opensBy === 'string' ? (
    <Button className="flex-1" disabled={disabled} onPress={() => open()}>
      {step.opensBy}
    </Button>
  ) : (
    <>
      <Button variant="destructive" className="flex-1" disabled={disabled} onPress={() => open(false)}>
        不通过
      </Button>
      <Button className="flex-1" disabled={disabled} onPress={() => open(true)}>
        通过
      </Button>
    </>
  );
}

/** An order as far as it has come, and the way into its present step. */
export function OrderDetail<Values extends object>({ order, children }: { order: OpenOrder<Values>; children?: ReactNode }) {
  const { kind, record, status, step, error } = order;
  const mayAct = kind.useMayAct(order);
  if (kind.waitsForRecord && !record) return <Unloaded {...order} />;

  const isPast = (other: string) => kind.statuses.indexOf(status ?? '') > kind.statuses.indexOf(other);
  const sections = kind.sections.filter(({ shownWhen }) => !shownWhen || (record && shownWhen(record, isPast, status)));
  return (
    <View className="flex-1 bg-background">
      <ScrollView contentContainerClassName="pb-4">
        <ReadOnlyOrder order={order}>
          {sections.map(({ section, After }) => (
            <Fragment key={section.title}>
              <OrderRows<Values> {...section} />
              {After && record && <After />}
            </Fragment>
          ))}
        </ReadOnlyOrder>
      </ScrollView>
      {step && (
        <ActionBar>
          <StepButtons order={order} step={step} disabled={!mayAct} />
        </ActionBar>
      )}
      {!record && Boolean(error) && <RetryBar {...order} />}
      {children}
    </View>
  );
}
