import { TASK_CANCEL } from '@redux-saga/symbols';

import type { FormInstance, FormOptions } from '~/core/form/FormInstance';
import { useScreenForm } from '~/core/form/useScreenForm';
import { useClose } from '~/core/navigation/useClose';
import { useUntilLeft } from '~/core/navigation/useUntilLeft';

interface SellingFormOptions<Values extends object> extends Omit<FormOptions<Values>, 'onSubmit'> {
  save: (values: Values, form: FormInstance<Values>) => Promise<unknown>;
  /** The screen closes after a save, unless this says otherwise. */
  staysOpen?: (values: Values) => boolean;
}

/** The form of a selling screen, to be sent by a `SubmitButton`. Once the screen is left, nothing follows its save any more. */
export function useSellingForm<Values extends object>({ save, staysOpen, ...options }: SellingFormOptions<Values>) {
  const untilLeft = useUntilLeft();
  const close = useClose();
  return useScreenForm<Values>({
    ...options,
    async onSubmit(values, form) {
      const outcome = await untilLeft(save(values, form));
      if (outcome !== TASK_CANCEL && !staysOpen?.(values)) close();
      return outcome;
    },
  });
}
