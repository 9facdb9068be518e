import { joinNames, splitNames } from '~/core/pick/splitNames';

// A record names people in two fields: their numbers with commas between them, and their names in the same order.

export const splitList = (joined: unknown) => (typeof joined === 'string' ? joined.split(',').filter(Boolean) : []);

export interface Named {
  id: string | number;
  name?: string | null;
}

/** Fewer names than ids count for nothing: nobody can tell whose they are. */
export function splitNamed(ids: unknown, names: unknown): (Named & { id: string })[] {
  const allIds = splitList(ids);
  const pieces = splitList(names);
  const allNames = pieces.length < allIds.length ? [] : splitNames(pieces.join(','), allIds.length);
  return allIds.map((id, at) => ({ id, name: allNames[at] }));
}

/** With what the two fields held before, if that is to be kept where it can. */
export const joinNamed = (all: readonly Named[], held?: { id: unknown; name: unknown }) => ({
  id: all.map(({ id }) => id).join(','),
  name: joinNames(all, held),
});

/** Whether one of the fields names the user. Numbers are compared whole. */
export const isAmong = (userNo: string | undefined, ...fields: unknown[]) => !!userNo && fields.flatMap(splitList).includes(userNo);
