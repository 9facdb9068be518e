// A record names people in two fields: their numbers with commas between them, and their names in the same order.

export const splitList = (joined: unknown) => (typeof joined === 'string' ? joined.split(',').filter(Boolean) : []);

export interface Named {
  id: string | number;
  name?: string | null;
}

/** A name that holds a comma would shift the others, so names count only when there is one for each id. */
export function splitNamed(ids: unknown, names: unknown): (Named & { id: string })[] {
  const [allIds, allNames] = [splitList(ids), splitList(names)];
  return allIds.map((id, at) => (allNames.length === allIds.length ? { id, name: allNames[at] } : { id }));
}

export const joinNamed = (all: readonly Named[]) => ({
  id: all.map(({ id }) => id).join(','),
  name: all.map(({ name }) => name).join(','),
});

/** Whether one of the fields names the user. Numbers are compared whole. */
export const isAmong = (userNo: string | undefined, ...fields: unknown[]) => !!userNo && fields.flatMap(splitList).includes(userNo);
