import dayjs from 'dayjs';
import { router, useLocalSearchParams } from 'expo-router';
import { createContext, use, useMemo, useState } from 'react';

import { Form } from '~/core/form/Form';
import { validateBySchema } from '~/core/form/formErrorMap';
import { BackButton } from '~/core/navigation/headers';
import { stackLayout } from '~/core/navigation/layouts';
import { useFunc } from '~/core/tools/reactHooks';
import { fillDefaults } from '~/core/workflow/defaults';
import { useRecordForm } from '~/core/workflow/useRecordForm';

import type { OpenOrder, OrderKind } from './OrderKind';
import { neededBy } from './presetStep';
import { useMe } from './useMe';

/** Read once for each step. */
function useNow(status: unknown) {
  const [read, setRead] = useState(() => ({ status, now: dayjs() }));
  if (read.status !== status) setRead({ status, now: dayjs() });
  return read.now;
}

/** The stack of one order's screens, with the one form that they share; `useOrder` gives it to them. */
export function createOrderStack<Values extends object>(kind: OrderKind<Values>) {
  const { path, titles, steps, useLoad } = kind;
  const OrderContext = createContext<OpenOrder<Values> | undefined>(undefined);

  // Beneath an order that was opened by its address lies the home, not its list.
  const leave = () => router.dismissTo(path);
  const Screens = stackLayout({ ...titles, index: { title: titles.index, headerLeft: props => <BackButton {...props} onBack={leave} /> } });

  function OrderStack({ uuid }: { uuid: string }) {
    const load = useLoad(uuid);
    const { record, status } = load;
    const [me, isNameLoading] = useMe();
    const step = record && !isNameLoading ? steps.find(other => other.status === status) : undefined;
    const now = useNow(status);
    const values = useMemo(() => {
      if (!record) return {} as Values;
      const outdated = step ? [step.outdated?.(record) ?? [], neededBy(step) ?? []].flat() : [];
      const current = { ...record, ...Object.fromEntries(outdated.map(name => [name, undefined])) };
      return fillDefaults(step?.defaults, [], current, { now, extras: me });
    }, [record, step, now, me]);
    const form = useRecordForm({
      values,
      uuid,
      step: status ?? '',
      isReady: Boolean(record) && !isNameLoading,
      isLocked: !step,
      validate: step?.schema && validateBySchema(step.schema),
    });
    const follow = useFunc(() => form.load(values));
    return (
      <OrderContext value={{ ...load, kind, uuid, form, follow, me, step }}>
        <Form form={form}>
          <Screens />
        </Form>
      </OrderContext>
    );
  }

  function Layout() {
    const { id } = useLocalSearchParams<{ id: string }>();
    return <OrderStack key={id} uuid={id} />;
  }

  function useOrder() {
    const order = use(OrderContext);
    if (!order) throw new Error(`An order's screens must stand in the layout of ${path}/[id]`);
    return order;
  }

  return { Layout, useOrder };
}
