import { z } from 'zod';

import { plain } from '~/core/api/takes';
import { facEnergyRow } from '~/services/energy/operationRows';
import { Label, listIn } from '~/services/energy/replyParts';

export const getProducts = facEnergyRow<{ facid: string }>('getcps').giving(plain(listIn('cps', z.object({ id: Label, name: Label }))));
