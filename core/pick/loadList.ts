import { queryClient } from '~/core/query/queryClient';
import { keyOfRequest, loadFrom, type Source } from '~/core/query/useRequest';

/** For a pick list that opens before its items are there: asks for what `useRequest` reads, or waits for it. */
export const loadList = <Args, Item>(source: Source<Args, readonly Item[]>, args: NoInfer<Args>) =>
  queryClient.fetchQuery({ queryKey: keyOfRequest(source, args), queryFn: ({ signal }) => loadFrom(source, args, signal) });
