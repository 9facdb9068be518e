import type { Prerequisite } from '~/core/state/Prerequisite';

/** For an analysis that can't do without its input: a list that gives none counts as failed, and "重试" reads it anew. */
export const orFailed = (list: Prerequisite, input: unknown): Prerequisite => ({ ...list, failed: !list.loading && !input });
