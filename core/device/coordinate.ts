/** A position in decimal degrees, in the map provider's coordinates. */
export interface Coordinate {
  latitude: number;
  longitude: number;
}

export const isValidCoordinate = (value: unknown): value is Coordinate => {
  const { latitude, longitude } = (value ?? {}) as Partial<Coordinate>;
  return Number.isFinite(latitude) && Number.isFinite(longitude);
};

const toNumber = (value: unknown) => (typeof value === 'string' ? Number.parseFloat(value) : value);

/** The position that a server's record holds as numbers or texts, if it holds one. */
export function normalizeCoordinate(record: unknown): Coordinate | undefined {
  const { latitude, longitude } = Object(record) as Record<string, unknown>;
  const coordinate = { latitude: toNumber(latitude), longitude: toNumber(longitude) };
  return isValidCoordinate(coordinate) ? coordinate : undefined;
}

/** As the map provider's services write a position. */
export type LngLat = [longitude: number, latitude: number];

export const formatLngLat = (pair: LngLat) => pair.join(',');

export function parseLngLat(text: string): LngLat {
  const [longitude = '', latitude = ''] = text.split(',');
  return [Number.parseFloat(longitude), Number.parseFloat(latitude)];
}

/** What a map shows: its centre, and how many degrees it spans. */
export interface Region extends Coordinate {
  latitudeDelta: number;
  longitudeDelta: number;
}

function spanOf(values: number[]) {
  const [least, most] = [Math.min(...values), Math.max(...values)];
  return { middle: (least + most) / 2, delta: most - least };
}

/** The region that just holds the points; of a single one it keeps all other fields. */
export function regionOfPoints(...points: Coordinate[]): Region | undefined {
  const [first, ...others] = points;
  if (!first) return undefined;
  if (!others.length) return { ...first, latitudeDelta: 0, longitudeDelta: 0 };
  const latitude = spanOf(points.map(point => point.latitude));
  const longitude = spanOf(points.map(point => point.longitude));
  return {
    latitude: latitude.middle,
    longitude: longitude.middle,
    latitudeDelta: latitude.delta,
    longitudeDelta: longitude.delta,
  };
}

const RADIANS = 0.01745329251994329;
const EARTH_DIAMETER = 12742001.5798544;

const onUnitSphere = ({ latitude, longitude }: Coordinate) => {
  const [lat, lng] = [latitude * RADIANS, longitude * RADIANS];
  return [Math.cos(lat) * Math.cos(lng), Math.cos(lat) * Math.sin(lng), Math.sin(lat)] as const;
};

/** In metres; 0 unless both are valid. */
export function calculateLineDistance(a: unknown, b: unknown) {
  if (!isValidCoordinate(a) || !isValidCoordinate(b)) return 0;
  const [[ax, ay, az], [bx, by, bz]] = [onUnitSphere(a), onUnitSphere(b)];
  const chord = Math.hypot(ax - bx, ay - by, az - bz);
  return Math.asin(Math.min(chord / 2, 1)) * EARTH_DIAMETER;
}
