import { z } from 'zod';

import { shownFields } from '../figures/shownFields';
import type { PageArgs } from '../parts/pagesOf';
import { sellingList } from '../sellingCall';

export interface BoardMonths {
  startMonth: string;
  endMonth: string;
}

/** Codes of city and district; numbers of team, salesman and company. */
export type BoardArgs = BoardMonths & Partial<Record<'city' | 'area' | 'orgNo' | 'ywfzrNo' | 'companyNo', string | number>>;

const quantities = shownFields('declarationEpower', 'useEpower', 'pcdl');

const BoardRow = z.object({ ...shownFields('orgNo', 'orgName'), ...quantities });
export type BoardRow = z.infer<typeof BoardRow>;

export const listBoardRows = sellingList<BoardArgs & PageArgs, BoardRow>('QueryEpowerBoardData', BoardRow);

const ChartRow = z.object({ ...shownFields('statisticYm'), ...quantities });
export type ChartRow = z.infer<typeof ChartRow>;

export const listChartRows = sellingList<BoardArgs, ChartRow>('QueryEpowerBoardChart', ChartRow);

/** Under a name of its own, so that the totals load and fail apart from the chart. */
export const listRowsToTotal = { ...listChartRows, name: 'sellingBoardTotals' };
