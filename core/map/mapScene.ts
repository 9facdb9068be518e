import { isValidCoordinate, type Coordinate } from '~/core/device/coordinate';

/** What a map shows. Whatever has no valid position gets no mark. */
export interface MapContent {
  /** The one place that the map is about. */
  location?: Coordinate;
  /** Where the phone is. */
  position?: Coordinate;
  /** Places without a name. */
  records?: readonly (Coordinate | undefined)[];
  places?: readonly { location?: Coordinate; name?: string }[];
  users?: readonly { location?: Coordinate; avatorUrl?: string }[];
  /** The middle of the marks, unless given. */
  center?: Coordinate;
  /** The map provider's level; unless given, as close as shows all marks. */
  zoom?: number;
  /** How many points of the map lie under other views. */
  covered?: { top?: number; bottom?: number };
}

interface Mark extends Coordinate {
  kind: 'location' | 'position' | 'place' | 'user';
  name?: string;
  picture?: string;
}

/** What the map page is sent. */
export interface MapScene {
  /** Later ones lie on top. */
  marks: Mark[];
  center?: Coordinate;
  zoom?: number;
  covered: { top: number; bottom: number };
}

const pointOf = (at: Coordinate | undefined) =>
  isValidCoordinate(at) && Math.abs(at.latitude) < 90 ? { latitude: at.latitude, longitude: at.longitude } : undefined;

function markAt(at: Coordinate | undefined, look: Omit<Mark, keyof Coordinate>): Mark[] {
  const point = pointOf(at);
  return point ? [{ ...point, ...look }] : [];
}

export const mapScene = ({ location, position, records = [], places = [], users = [], center, zoom, covered }: MapContent): MapScene => ({
  marks: [
    ...records.flatMap(record => markAt(record, { kind: 'place' })),
    ...places.flatMap(place => markAt(place.location, { kind: 'place', name: place.name })),
    ...users.flatMap(user => markAt(user.location, { kind: 'user', picture: user.avatorUrl })),
    ...markAt(position, { kind: 'position' }),
    ...markAt(location, { kind: 'location' }),
  ],
  center: pointOf(center),
  zoom,
  covered: { top: covered?.top ?? 0, bottom: covered?.bottom ?? 0 },
});
