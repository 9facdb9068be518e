import { z } from 'zod';

import { Label, listIn } from '~/core/api/replyParts';
import { plain } from '~/core/api/takes';
import { facEnergyRow } from '~/core/energy/operationRows';

export const getProducts = facEnergyRow<{ facid: string }>('getcps').giving(plain(listIn('cps', z.object({ id: Label, name: Label }))));
