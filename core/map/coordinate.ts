/** A position in decimal degrees, in the map provider's coordinates. */
export interface Coordinate {
  latitude: number;
  longitude: number;
}

export const isValidCoordinate = (value: unknown): value is Coordinate => {
  const { latitude, longitude } = (value ?? {}) as Partial<Coordinate>;
  return Number.isFinite(latitude) && Number.isFinite(longitude);
};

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
