import { get } from 'react-hook-form';

import type { FormInstance } from './FormInstance';
import { toPath } from './values';

/** A value of a form as it stands now, for a handler. */
export const valueAt = <Value>(form: FormInstance, name: string): Value | undefined => get(form.getState().values, toPath(name));
