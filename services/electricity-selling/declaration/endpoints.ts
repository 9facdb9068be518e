import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { fields } from '~/core/api/replyParts';
import { resultAtZero } from '~/core/api/takes';
import { text } from '~/core/workflow/fieldSchemas';

import { Shown, shownFields } from '../figures/shownFields';
import { sellingMethod, sellingQuery, sellingSave } from '../sellingCall';
import type { SellingNode } from '../state/orgTree';

const Declaration = z.looseObject({
  // Of next month and of this one, in kWh.
  ...shownFields('declarationEpower', 'lastDeclarationEpower'),
  ...fields(text, 'xyStartDate', 'xyEndDate', 'byStartDate', 'byEndDate', 'declarationDate', 'ywfzrName'),
});
export type Declaration = z.infer<typeof Declaration>;

interface OfCompany {
  orgNo: SellingNode['id'];
}

export const getDeclaration = sellingQuery<OfCompany, Declaration | null | undefined>('QueryDeclarationEpowerData', Declaration.nullish());

export const saveDeclaration = sellingSave<OfCompany & { declarationEpower: number }>('SaveDeclarationEpowerData');

const ByMonth = z.array(Shown).catch([]);

/** For the twelve months that end with this one: declared and metered kWh, and the deviation as a fraction. */
const EpowerChartData = z.object({ sbdl: ByMonth, ydl: ByMonth, pcl: ByMonth });
export type EpowerChartData = z.infer<typeof EpowerChartData>;

export const getEpowerChart = endpoint({
  ...sellingMethod<Pick<SellingNode, 'id' | 'type'>>('QueryEpowerChart'),
  take: resultAtZero(EpowerChartData.nullable().default(null)),
});
