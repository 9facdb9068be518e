import { useEffect, type ReactNode } from 'react';

import { Form } from '~/core/form/Form';
import { useScreenForm } from '~/core/form/useScreenForm';
import { FormControlProvider } from '~/core/ui/FormControlProvider';

import type { OpenOrder } from './OrderKind';

/** Lets the sections inside show an order without editing it: as it was loaded, unless its family shows the edits. */
export function ReadOnlyOrder<Values extends object>({ order, children }: { order: OpenOrder<Values>; children: ReactNode }) {
  const copy = useScreenForm<Values>({ initialValues: order.record ?? order.standIn, replaceEdits: true, keeps: false });
  // A send stops for what has changed here, too, and names it.
  useEffect(() =>
    copy.seen.forEach(path => {
      if (!order.form.nameOf(path)) order.form.addRow(path, () => undefined, undefined, copy.nameOf(path))();
    }),
  );
  return (
    <Form form={order.kind.showsEdits ? order.form : copy}>
      <FormControlProvider readOnly disableRules>
        {children}
      </FormControlProvider>
    </Form>
  );
}
