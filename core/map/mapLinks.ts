import { AMAP_PAGE_URL, APP_NAME } from '~/core/config/config';
import type { Coordinate } from '~/core/device/coordinate';
import { openLink } from '~/core/device/openLink';

const coordinateCodes = { gaode: 0, wgs84: 1 };
const modeCodes = { car: 0, bus: 1, walk: 2, ride: 3 };

/** The system that a link's coordinates are in: the map provider's own, or GPS. */
export type CoordinateType = keyof typeof coordinateCodes;

export interface NamedCoordinate extends Coordinate {
  name?: string;
}

interface PathLink {
  /** The calling application. */
  source?: string;
  /** Where the phone is, unless given. */
  from?: NamedCoordinate;
  to?: NamedCoordinate;
  coordinateType?: CoordinateType;
  mode?: keyof typeof modeCodes;
}

interface MarkLink {
  source?: string;
  pointName?: string;
  coordinate: Coordinate;
  coordinateType?: CoordinateType;
}

function link(address: string, params: Record<string, string | number | undefined>) {
  const given = Object.entries(params).flatMap(([name, value]) =>
    value === undefined ? [] : `${name}=${encodeURIComponent(value).replaceAll('%2C', ',')}`,
  );
  return `${address}?${given.join('&')}`;
}

const getAndroidPathURL = ({ source, from, to, coordinateType = 'wgs84', mode }: PathLink) =>
  link('androidamap://route/plan', {
    m: 0,
    t: mode && modeCodes[mode],
    sourceApplication: source,
    dev: coordinateCodes[coordinateType],
    slat: from?.latitude,
    slon: from?.longitude,
    sname: from?.name,
    dlat: to?.latitude,
    dlon: to?.longitude,
    dname: to?.name,
  });

const convertToWebPosition = (point?: NamedCoordinate) => point && [point.longitude, point.latitude, point.name].join(',');

const getWebPathURL = ({ source, from, to, mode }: PathLink) =>
  link(`${AMAP_PAGE_URL}/navigation`, {
    from: convertToWebPosition(from),
    to: convertToWebPosition(to),
    callnative: 1,
    mode,
    src: source,
  });

const getAMapAndroidAppMarkURI = ({ source, pointName, coordinate, coordinateType = 'gaode' }: MarkLink) =>
  link('androidamap://viewMap', {
    sourceApplication: source,
    poiname: pointName,
    lat: coordinate.latitude,
    lon: coordinate.longitude,
    dev: coordinateCodes[coordinateType],
  });

const getAMapWebMarkURI = ({ source, pointName, coordinate, coordinateType = 'gaode' }: MarkLink) =>
  link(`${AMAP_PAGE_URL}/marker`, {
    position: `${coordinate.longitude},${coordinate.latitude}`,
    name: pointName,
    src: source,
    coordinate: coordinateType,
    callnative: 1,
  });

/** In the map provider's app, else on its web page; gives the link that was opened. */
async function openEither(app: string, page: string) {
  try {
    await openLink(app);
    return app;
  } catch {
    await openLink(page);
    return page;
  }
}

/** Shows the way to a place. */
export const openPathView = (path: PathLink) => openEither(getAndroidPathURL(path), getWebPathURL(path));

/** Shows one marked point. */
export function openAMapMark(mark: MarkLink) {
  const from = { source: APP_NAME, ...mark };
  return openEither(getAMapAndroidAppMarkURI(from), getAMapWebMarkURI(from));
}
