import { usePagingListSWR } from '~/core/paging/usePagingSWR';
import { createRecordList } from '~/core/workflow/createRecordList';

import type { FlawBean } from './flawBean';
import { FlawCard, placeOfFlaw } from './FlawCard';
import type { FlawLine } from './lines';

export interface FlawListParams {
  orgNo?: string;
  /** Makes it a list to choose a flaw from. */
  onFlawSelect?: (flaw: FlawBean) => void;
}

/** Makes the screen that lists the flaws of a business line. */
export const createFlawList = ({ calls, route, listTitle, located, listsByOrg }: FlawLine) =>
  createRecordList<FlawBean, FlawListParams>({
    title: listTitle,
    textParams: ['orgNo'],
    usePages: ({ orgNo }) => usePagingListSWR(calls.list, ({ start, limit }) => ({ start, limit, ...(listsByOrg && { orgNo }) })),
    Card: FlawCard,
    placeOf: located ? placeOfFlaw : undefined,
    detail: route,
    add: '新增',
    select: { title: `关联${listTitle}`, handlerOf: ({ onFlawSelect }) => onFlawSelect },
  });
