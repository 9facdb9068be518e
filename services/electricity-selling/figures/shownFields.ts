import type { z } from 'zod';

import { fields } from '~/core/api/replyParts';
import { figure } from '~/core/workflow/fieldSchemas';

/** A number, a text or null, which some screens read as 0; anything else counts as missing. */
export const Shown = figure.catch(undefined);
export type Shown = z.infer<typeof Shown>;

/** The shape of so many fields that are shown as they come, or read as figures. */
export const shownFields = <const Name extends string>(...names: Name[]) => fields(Shown, ...names);
