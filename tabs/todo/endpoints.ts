import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { ifNothingFound } from '~/core/api/ifNothingFound';
import { AsText, OptionalFigure, OptionalText, TextOrNumber } from '~/core/api/replyParts';
import { EMPTY_PAGE, usableList, usablePage } from '~/core/api/takes';

const WORK_LIST = 'pdm-microservice-business/pdm/worklist';

const text = OptionalText.transform(value => value ?? undefined);
const degrees = TextOrNumber.nullish();

const WorkListItem = z.object({
  taskId: AsText,
  businessKey: AsText,
  /** The flow code of its workflow. */
  module: AsText,
  taskNo: text,
  statusName: text,
  content: text,
  factoryName: text,
  address: text,
  latitude: degrees,
  longitude: degrees,
});

/** A step of a workflow that waits for the user. */
export type WorkListItem = z.infer<typeof WorkListItem>;

/** How many tasks there are for each of the flow codes, which are joined by commas. */
export const flowCounts = endpoint({
  name: 'work-list-counts',
  via: 'olderMicro',
  path: `${WORK_LIST}/statisticFlowInfoList`,
  send: (module: string) => ({ json: { module } }),
  background: true,
  take: usableList(z.object({ id: AsText, count: OptionalFigure.transform(count => count ?? 0) })),
});

interface WorkListPage {
  module: string;
  start: number;
  limit: number;
}

export const workList = endpoint({
  name: 'work-list',
  via: 'olderMicro',
  path: `${WORK_LIST}/queryWorkListData`,
  send: ({ module, start, limit }: WorkListPage) => ({
    body: new URLSearchParams({ start: `${start}`, limit: `${limit}`, module }).toString(),
  }),
  take: usablePage(WorkListItem),
  recover: ifNothingFound(EMPTY_PAGE),
});
