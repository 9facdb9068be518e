import type { ReactNode } from 'react';

import { Form } from '~/core/form/Form';
import type { FormInstance } from '~/core/form/FormInstance';
import { SubmitButton, type FootAction } from '~/core/form/SubmitButton';
import { SafeAreaView } from '~/core/kit/SafeAreaView';
import { SafeInputScrollView } from '~/core/kit/SafeInputScrollView';

/** A form that scrolls above its one button. */
export const FormPage = <Values extends object>({
  form,
  foot,
  children,
}: {
  form: FormInstance<Values>;
  foot: FootAction;
  children: ReactNode;
}) => (
  <Form form={form}>
    <SafeInputScrollView>{children}</SafeInputScrollView>
    <SafeAreaView>
      <SubmitButton {...foot} />
    </SafeAreaView>
  </Form>
);
