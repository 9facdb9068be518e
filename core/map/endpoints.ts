import { z, type ZodType } from 'zod';

import { endpoint, type Take } from '~/core/api/endpoint';
import { fields, listOf } from '~/core/api/replyParts';
import { plain } from '~/core/api/takes';
import { AMAP_SERVICE_URL, AMAP_WEB_API_KEY } from '~/core/config/config';
import { formatLngLat, isValidCoordinate, parseLngLat, type Coordinate, type LngLat } from '~/core/device/coordinate';
import { CustomApiError } from '~/core/errors/errors';

/** Halves go up, also below zero. */
export const round = (value: number, decimals = 0) => Math.round(value * 10 ** decimals) / 10 ** decimals;

const rounded = ([longitude, latitude]: LngLat) => formatLngLat([round(longitude, 6), round(latitude, 6)]);

const Answer = z.object({ status: z.string(), info: z.string(), infocode: z.string() });

/** The provider says in every reply whether it did as asked. */
const answered = <T>(schema: ZodType<T>): Take<T> => {
  const readAnswer = plain(Answer);
  const read = plain(schema);
  return reply => {
    const { status, info, infocode } = readAnswer(reply);
    if (status !== '1') throw new CustomApiError(`${infocode}: ${info}`);
    return read(reply);
  };
};

const Place = z.object({
  ...fields(z.string(), 'id', 'name', 'type', 'typecode', 'address', 'distance', 'parent'),
  ...fields(z.string(), 'pcode', 'pname', 'citycode', 'cityname', 'adcode', 'adname'),
  location: z.string().transform((text): Coordinate => {
    const [longitude, latitude] = parseLngLat(text);
    return { latitude, longitude };
  }),
});
export type Place = z.infer<typeof Place>;

export interface SearchAroundParams {
  location: Coordinate;
  /** Kinds of places; one text may hold several, joined by "|". */
  types?: string | string[];
  /** In metres. */
  radius?: number;
  sortrule?: string;
  page_size?: number;
  page_num?: number;
}

export const searchAround = endpoint({
  name: 'poi',
  via: 'web',
  method: 'get',
  path: `${AMAP_SERVICE_URL}/v5/place/around`,
  send: ({ types, location: { longitude, latitude }, ...others }: SearchAroundParams) => ({
    query: {
      types: [types ?? []].flat().join('|') || undefined,
      location: rounded([longitude, latitude]),
      key: AMAP_WEB_API_KEY,
      ...others,
    },
  }),
  take: answered(z.object({ count: z.coerce.number(), pois: listOf(Place) })),
});

const Regeo = z.object({
  regeocode: z.object({
    formatted_address: z.string(),
    addressComponent: z
      .object({
        ...fields(z.string(), 'country', 'province', 'citycode', 'district', 'adcode', 'township', 'towncode'),
        // What there is no name for comes as an empty list.
        city: z.string().nullable().catch(null),
      })
      .nullable()
      .catch(null),
  }),
});

/** The address at a position. */
export const getRegeo = endpoint({
  name: 'regeo',
  via: 'web',
  method: 'get',
  path: `${AMAP_SERVICE_URL}/v3/geocode/regeo`,
  send: (location: LngLat) => ({ query: { location: rounded(location), key: AMAP_WEB_API_KEY } }),
  take: answered(Regeo),
});

const readConverted = plain(
  z.object({
    locations: z
      .string()
      .transform(text => text.split(';').map(parseLngLat))
      .refine(pairs => pairs.every(([longitude, latitude]) => isValidCoordinate({ longitude, latitude }))),
  }),
);
const readConversion = plain(z.object({ status: z.coerce.string(), info: z.string().optional() }));

/** Positions of another system, such as "gps", in the map provider's own. */
export const convertCoordinate = endpoint({
  name: 'convert-coordinate',
  via: 'web',
  method: 'get',
  path: `${AMAP_SERVICE_URL}/v3/assistant/coordinate/convert`,
  send: ({ locations, coordsys }: { locations: LngLat[]; coordsys: string }) => ({
    query: { locations: locations.map(formatLngLat).join('|'), key: AMAP_WEB_API_KEY, coordsys },
  }),
  take: reply => {
    const { status, info } = readConversion(reply);
    if (status !== '1') throw new CustomApiError(info ?? '坐标转换失败');
    return readConverted(reply).locations;
  },
});
