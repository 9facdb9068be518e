import { TASK_CANCEL } from '@redux-saga/symbols';

import type { FormInstance } from '~/core/form/FormInstance';
import { useScreenForm, type ScreenFormOptions } from '~/core/form/useScreenForm';
import { useClose } from '~/core/navigation/useClose';
import { useUntilLeft } from '~/core/navigation/useUntilLeft';

interface SellingFormOptions<Values extends object> extends Omit<ScreenFormOptions<Values>, 'onSubmit'> {
  save: (values: Values, form: FormInstance<Values>) => Promise<unknown>;
  /** What it is about, for a failure that comes when the screen has been left. */
  subject: string;
  /** The screen closes after a save, unless this says otherwise. */
  staysOpen?: (values: Values) => boolean;
}

/** The form of a selling screen, to be sent by a `SubmitButton`. Once the screen is left, nothing follows its save any more. */
export function useSellingForm<Values extends object>({ save, subject, staysOpen, ...options }: SellingFormOptions<Values>) {
  const untilLeft = useUntilLeft();
  const close = useClose();
  return useScreenForm<Values>({
    ...options,
    async onSubmit(values, form) {
      const outcome = await untilLeft(save(values, form), `${subject} 提交失败`);
      if (outcome !== TASK_CANCEL && !staysOpen?.(values)) close();
      return outcome;
    },
  });
}
