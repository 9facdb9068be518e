import { z } from 'zod';

import { plain } from '~/core/api/takes';
import { Label, listIn } from '~/services/energy/replyParts';

import { facEnergyRow } from '../facEnergyRow';

export const getProducts = facEnergyRow<{ facid: string }>('getcps').giving(plain(listIn('cps', z.object({ id: Label, name: Label }))));
