import type { Id } from '~/core/api/replyParts';
import type { Pair } from '~/core/workflow/pairs';

export interface Named {
  id: Id;
  name?: string | null;
}

export interface Code {
  value: Id;
  name: string;
}

/** The picked values that both forms have. */
export interface PlaceNodes {
  orgNode?: Named & { type?: 'ORG' };
  pdsNode?: { key: Id; value?: string | null };
}

/** In the archive a node travels beside its two fields, and an absent one empties them. */
export const travelling = { absent: 'empty', travels: true } as const;

export const placePairs: Pair<PlaceNodes & Partial<Record<'yhmc' | 'yhmcName' | 'pds' | 'pdsName', unknown>>>[] = [
  { node: 'orgNode', code: 'yhmc', name: 'yhmcName', key: 'id', ...travelling },
  { node: 'pdsNode', code: 'pds', name: 'pdsName', key: 'key', nameKey: 'value', ...travelling },
];

export const METER_TYPE_LIST_WITHOUT_DCU = ['KRV3300X', 'KRV3300X-1'];

/** A meter without a type counts as one that needs a DCU. */
export const shouldShowDcu = (type?: Pick<Code, 'value'>) => !type || !METER_TYPE_LIST_WITHOUT_DCU.includes(String(type.value));
