import { queryClient } from '~/core/query/queryClient';

import type { OrderPages } from '../queries';

/** An order's row among the pages that a list has loaded. */
export const listedRow = <Row extends { uuid: string }>({ queryKey }: OrderPages<Row>, uuid: string) =>
  queryClient
    .getQueryData(queryKey)
    ?.pages.flatMap(({ list }) => list)
    .find(row => row.uuid === uuid);
