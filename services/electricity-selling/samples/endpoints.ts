import { z } from 'zod';

import { fields } from '~/core/api/replyParts';
import { text } from '~/core/workflow/fieldSchemas';

import { sellingList } from '../sellingCall';

const Sample = z.object(fields(text, 'name', 'url'));
export type Sample = z.infer<typeof Sample>;

export const listSamples = sellingList<void, Sample>('QueryContractSampleList', Sample);
