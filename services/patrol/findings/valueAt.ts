import { get } from 'react-hook-form';

import type { FormInstance } from '~/core/form/FormInstance';
import { toPath } from '~/core/form/values';

/** A value of a form as it stands now, for a handler. */
export const valueAt = <Value>(form: FormInstance, name: string): Value | undefined => get(form.getState().values, toPath(name));
