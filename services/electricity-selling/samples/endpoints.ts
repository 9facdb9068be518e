import { z } from 'zod';

import { fields } from '~/core/api/replyParts';
import { text } from '~/core/workflow/fieldSchemas';

import { sellingQuery } from '../sellingCall';

const Sample = z.object(fields(text, 'name', 'url'));
export type Sample = z.infer<typeof Sample>;

export const listSamples = sellingQuery('QueryContractSampleList', z.array(Sample));
