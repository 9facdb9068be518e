import { z } from 'zod';

import { textFields } from '../parts/textFields';
import { sellingQuery } from '../sellingCall';

const Sample = z.object(textFields('name', 'url'));
export type Sample = z.infer<typeof Sample>;

export const listSamples = sellingQuery('QueryContractSampleList', z.array(Sample));
