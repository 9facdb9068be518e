import { queryClient } from '~/core/query/queryClient';
import { REQUEST } from '~/core/query/useRequest';

/** Forgets all that `useRequest` and the paged lists have cached, for when nobody is signed in any more. */
export const emptyRequestCache = () => queryClient.removeQueries({ queryKey: [REQUEST] });
