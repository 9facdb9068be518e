import { useAsDialog } from '~/core/device/back';
import { useHandedParam } from '~/core/navigation/navigation';

import type { FormInstance } from './FormInstance';

/** On a second screen for a part of a form: that form. Absent once its page was loaded anew. */
export function useHandedForm() {
  const form = useHandedParam<FormInstance>('form');
  // Drawn anew, the first screen would have another form, and what is typed here would go nowhere.
  useAsDialog(form !== undefined);
  return form;
}
