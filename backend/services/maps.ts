/*
 * Plays the part of a map provider, with JSON services for nearby places, for the address of a
 * point and for converting coordinates, and two HTML pages. The JSON services are wrapped in
 * `answer`, which checks the key, then reads the positions, and only then calls the service's own
 * reply. No places are stored: they are generated block by block from a seed made of the block's
 * position, so repeated searches meet the same ones.
 */
import type { Context, Hono } from 'hono';
import { html } from 'hono/html';

import { addressOf, distance, fullAddressOf, type Point } from '../world/addresses';
import { brands } from '../world/names';
import { seeded } from '../world/seeded';

/** The same setting and default as in the app. */
const KEY = process.env.EXPO_PUBLIC_AMAP_WEB_API_KEY ?? '0'.repeat(32);

/**
 * Each row holds the type, its code and the ending that is put after a brand to make a name.
 */
const kinds = [
  ['餐饮服务', '050000', '餐厅'],
  ['购物服务', '060000', '便利店'],
  ['公司企业', '170000', '有限公司'],
  ['商务住宅', '120000', '大厦'],
  ['交通设施服务', '150000', '停车场'],
] as const;

/** A block is about 500 m wide. */
const BLOCKS_PER_DEGREE = 200;

/** The same places for everybody, wherever they stand. */
function placesOfBlock(x: number, y: number, point: Point) {
  // The seed depends on the block and not on the caller's point, which only enters the distance. A
  // latitude gives `y` between -18000 and 18000, far less than the factor, so no two blocks share
  // a seed: block 2, 5 gives 200011.
  const { next, pick } = seeded(x * 100_003 + y);
  return Array.from({ length: 14 }, (_, at) => {
    const [type, typecode, ending] = pick(kinds);
    // Adding a fraction to the block's corner keeps the place within the block: for x 24000, a
    // draw of 0.5 gives longitude 120.0025.
    const location: Point = [(x + next()) / BLOCKS_PER_DEGREE, (y + next()) / BLOCKS_PER_DEGREE];
    const { province, city, citycode, district, adcode, street } = addressOf(location);
    return {
      id: `B${x}${y}${at}`,
      name: `${pick(brands)}${ending}`,
      type,
      typecode,
      address: street,
      parent: '',
      distance: String(Math.round(distance(point, location))),
      location: location.map(value => value.toFixed(6)).join(','),
      pcode: `${adcode.slice(0, 2)}0000`,
      pname: province,
      citycode,
      cityname: String(city) || province,
      adcode,
      adname: district,
    };
  });
}

function placesNear(point: Point) {
  // Rounds down to the block that holds the point: longitude 120.153 lies in block 24030.
  const [x, y] = point.map(value => Math.floor(value * BLOCKS_PER_DEGREE)) as Point;
  // Five by five blocks with 14 places each make 350 candidates. The point lies in the middle
  // block, so at least 0.01 degrees is covered on every side, and a wider radius adds nothing
  // beyond this square.
  const around = [-2, -1, 0, 1, 2];
  const places = around.flatMap(east => around.flatMap(north => placesOfBlock(x + east, y + north, point)));
  // Distances are texts by now and must be compared as numbers, or '90' would come after '100'.
  return places.sort((a, b) => Number(a.distance) - Number(b.distance));
}

/** About as far as the provider's coordinates lie from GPS in this part of the country. */
const fromGps = ([longitude, latitude]: Point): Point => [longitude + 0.004512, latitude - 0.002087];

const ok = { status: '1', info: 'OK', infocode: '10000' };
const refused = (info: string, infocode: string) => ({ status: '0', info, infocode });

/**
 * Takes exactly two finite numbers: '120.1' alone, a third part or a word in place of a number
 * gives undefined.
 */
const pointOf = (text: string) => {
  const point = text.split(',').map(Number);
  return point.length === 2 && point.every(Number.isFinite) ? (point as Point) : undefined;
};

/** Checks the key and the positions, as all of the provider's services do. */
const answer = (parameter: string, reply: (points: Point[], query: Record<string, string>) => object) => (c: Context) => {
  const query = c.req.query();
  // The key comes first, so a call with both a wrong key and a bad position is told about the key.
  if (query.key !== KEY) return c.json(refused('INVALID_USER_KEY', '10001'));
  // A missing parameter becomes one empty text, which is no point, and so ends in the refusal
  // below. One bad position refuses the whole call.
  const points = (query[parameter] ?? '').split('|').map(pointOf);
  if (points.some(point => !point)) return c.json(refused('INVALID_PARAMS', '20000'));
  return c.json({ ...ok, ...reply(points as Point[], query) });
};

/** Stands for the provider's map in a browser. */
const page = (title: string, lines: (string | undefined)[]) =>
  html`<!doctype html>
    <html lang="zh-CN">
      <meta charset="utf-8" />
      <meta name="viewport" content="width=device-width, initial-scale=1" />
      <title>${title}</title>
      <style>
        body {
          display: grid;
          place-content: center;
          min-height: 100vh;
          margin: 0;
          padding: 24px;
          box-sizing: border-box;
          text-align: center;
          background: #eef2f6;
          color: #4a4a4a;
          font:
            16px/1.8 system-ui,
            sans-serif;
        }
        h1 {
          margin: 0 0 8px;
          font-size: 20px;
          color: #027bde;
        }
        p {
          margin: 0;
        }
      </style>
      <h1>${title}</h1>
      ${lines.filter(Boolean).map(line => html`<p>${line}</p>`)}
    </html>`;

/** The map provider's web services and pages. */
export default (app: Hono) => {
  app.get(
    '/v5/place/around',
    answer('location', ([point], { types = '', radius, page_size, page_num }) => {
      // Types are divided by '|' and may be given by name or by code, even mixed. Without any, all
      // kinds are wanted.
      const wanted = types.split('|').filter(Boolean);
      const found = placesNear(point as Point).filter(
        ({ type, typecode, distance: away }) =>
          (!wanted.length || wanted.includes(type) || wanted.includes(typecode)) && Number(away) <= Number(radius ?? 5000),
      );
      const size = Number(page_size ?? 10);
      // Pages count from 1: page 3 of size 10 starts at index 20.
      const start = (Number(page_num ?? 1) - 1) * size;
      const pois = found.slice(start, start + size);
      // `count` is the number of places on this page, not of all that were found.
      return { count: String(pois.length), pois };
    }),
  );

  app.get(
    '/v3/geocode/regeo',
    answer('location', ([point]) => {
      const { province, city, district, citycode, adcode } = addressOf(point as Point);
      // The township is made from the district without its last character, so 西湖区 becomes 西湖街道.
      const addressComponent = {
        country: '中国',
        province,
        city,
        citycode,
        district,
        adcode,
        township: `${district.slice(0, -1)}街道`,
        towncode: `${adcode}001000`,
      };
      return { regeocode: { formatted_address: fullAddressOf(point as Point), addressComponent } };
    }),
  );

  // Positions come divided by '|' and go back in the same order, divided by ';'. Only those marked
  // 'gps' are shifted; others keep their values and are merely written with 12 decimals.
  app.get(
    '/v3/assistant/coordinate/convert',
    answer('locations', (points, { coordsys }) => ({
      locations: points.map(point => (coordsys === 'gps' ? fromGps(point) : point).map(value => value.toFixed(12)).join(',')).join(';'),
    })),
  );

  app.get('/map/navigation', c => {
    // The target is sent as longitude, latitude and name in one text, so a name is cut at its
    // first comma.
    const [longitude, latitude, name] = (c.req.query('to') ?? '').split(',');
    return c.html(page('路线规划', [`从我的位置到 ${name || '目的地'}`, `${longitude}, ${latitude}`]));
  });
  // `page` drops empty lines, so a marker without a position shows its title alone.
  app.get('/map/marker', c => c.html(page(c.req.query('name') ?? '标记点', [c.req.query('position')])));
};
