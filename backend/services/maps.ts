import type { Context, Hono } from 'hono';
import { html } from 'hono/html';

import { brands } from '../world/names';
import { seeded } from '../world/seeded';

/** The same setting and default as in the app. */
const KEY = process.env.EXPO_PUBLIC_AMAP_WEB_API_KEY ?? '0'.repeat(32);

type Point = [longitude: number, latitude: number];

const kinds = [
  ['餐饮服务', '050000', '餐厅'],
  ['购物服务', '060000', '便利店'],
  ['公司企业', '170000', '有限公司'],
  ['商务住宅', '120000', '大厦'],
  ['交通设施服务', '150000', '停车场'],
] as const;

/** For a city that is a province of its own the service gives an empty list. */
const cities: { at: Point; province: string; city: string | []; district: string; citycode: string; adcode: string }[] = [
  { at: [120.62, 31.3], province: '江苏省', city: '苏州市', district: '工业园区', citycode: '0512', adcode: '320571' },
  { at: [118.8, 32.06], province: '江苏省', city: '南京市', district: '玄武区', citycode: '025', adcode: '320102' },
  { at: [120.3, 31.57], province: '江苏省', city: '无锡市', district: '梁溪区', citycode: '0510', adcode: '320213' },
  { at: [117.18, 34.26], province: '江苏省', city: '徐州市', district: '云龙区', citycode: '0516', adcode: '320303' },
  { at: [121.47, 31.23], province: '上海市', city: [], district: '黄浦区', citycode: '021', adcode: '310101' },
];
const streets = ['星湖街', '苏州大道', '金鸡湖路', '人民路', '中山路', '解放路', '建设路'];

const METRES_PER_DEGREE = 111_195;

function distance([x1, y1]: Point, [x2, y2]: Point): number {
  const width = Math.cos((y1 * Math.PI) / 180);
  return Math.hypot((x1 - x2) * width, y1 - y2) * METRES_PER_DEGREE;
}

const addressOf = (at: Point) => {
  const { at: _, ...city } = cities.reduce((best, other) => (distance(at, other.at) < distance(at, best.at) ? other : best));
  const { pick, between } = seeded(Math.round(at[0] * 500) * 100_003 + Math.round(at[1] * 500));
  return { ...city, street: `${pick(streets)}${between(1, 400)}号` };
};

/** The same places for everybody in the same quarter. */
function placesNear(point: Point) {
  const [x, y] = point.map(value => Math.round(value * 50)) as Point;
  const { next, pick } = seeded(x * 100_003 + y);
  const places = Array.from({ length: 95 }, (_, at) => {
    const [type, typecode, ending] = pick(kinds);
    const location: Point = [x / 50 + (next() - 0.5) / 40, y / 50 + (next() - 0.5) / 40];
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
  return places.sort((a, b) => Number(a.distance) - Number(b.distance));
}

/** About as far as the provider's coordinates lie from GPS in this part of the country. */
const fromGps = ([longitude, latitude]: Point): Point => [longitude + 0.004512, latitude - 0.002087];

const ok = { status: '1', info: 'OK', infocode: '10000' };
const refused = (info: string, infocode: string) => ({ status: '0', info, infocode });

const pointOf = (text: string) => {
  const point = text.split(',').map(Number);
  return point.length === 2 && point.every(Number.isFinite) ? (point as Point) : undefined;
};

/** Checks the key and the positions, as all of the provider's services do. */
const answer = (parameter: string, reply: (points: Point[], query: Record<string, string>) => object) => (c: Context) => {
  const query = c.req.query();
  if (query.key !== KEY) return c.json(refused('INVALID_USER_KEY', '10001'));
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
      const wanted = types.split('|').filter(Boolean);
      const found = placesNear(point as Point).filter(
        ({ type, typecode, distance: away }) =>
          (!wanted.length || wanted.includes(type) || wanted.includes(typecode)) && Number(away) <= Number(radius ?? 5000),
      );
      const size = Number(page_size ?? 10);
      const start = (Number(page_num ?? 1) - 1) * size;
      const pois = found.slice(start, start + size);
      return { count: String(pois.length), pois };
    }),
  );

  app.get(
    '/v3/geocode/regeo',
    answer('location', ([point]) => {
      const { province, city, district, citycode, adcode, street } = addressOf(point as Point);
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
      return { regeocode: { formatted_address: `${province}${city}${district}${street}`, addressComponent } };
    }),
  );

  app.get(
    '/v3/assistant/coordinate/convert',
    answer('locations', (points, { coordsys }) => ({
      locations: points.map(point => (coordsys === 'gps' ? fromGps(point) : point).map(value => value.toFixed(12)).join(',')).join(';'),
    })),
  );

  app.get('/map/navigation', c => {
    const [longitude, latitude, name] = (c.req.query('to') ?? '').split(',');
    return c.html(page('路线规划', [`从我的位置到 ${name || '目的地'}`, `${longitude}, ${latitude}`]));
  });
  app.get('/map/marker', c => c.html(page(c.req.query('name') ?? '标记点', [c.req.query('position')])));
};
