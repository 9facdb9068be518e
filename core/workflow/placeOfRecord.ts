import { normalizeCoordinate } from '~/core/device/coordinate';
import type { LocateItem } from '~/core/map/LocationCard';

type Placed = Partial<Record<'uuid' | 'factoryName' | 'address' | 'statusName', string | null>>;

/** A record as the map shows it, under its number. One without a valid position is listed there all the same. */
export const placeOfRecord = (record: Placed, number?: string | null): LocateItem => ({
  key: record.uuid ?? '',
  title: number ?? '',
  description: record.factoryName ?? undefined,
  address: record.address ?? undefined,
  status: record.statusName ?? undefined,
  coordinate: normalizeCoordinate(record),
});
