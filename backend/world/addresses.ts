/*
 * Makes up a plausible address for a point on the map: the nearest listed city supplies everything
 * down to the district, and a generator seeded by the position adds street and number. Nothing is
 * stored, so the same point gives the same address at each call.
 */
import { seeded } from './seeded';

export type Point = [longitude: number, latitude: number];

/** For a city that is a province of its own the service gives an empty list. */
const cities: { at: Point; province: string; city: string | []; district: string; citycode: string; adcode: string }[] = [
  { at: [120.62, 31.3], province: '江苏省', city: '苏州市', district: '工业园区', citycode: '0512', adcode: '320571' },
  { at: [118.8, 32.06], province: '江苏省', city: '南京市', district: '玄武区', citycode: '025', adcode: '320102' },
  { at: [120.3, 31.57], province: '江苏省', city: '无锡市', district: '梁溪区', citycode: '0510', adcode: '320213' },
  { at: [119.97, 31.81], province: '江苏省', city: '常州市', district: '天宁区', citycode: '0519', adcode: '320402' },
  { at: [120.89, 31.98], province: '江苏省', city: '南通市', district: '崇川区', citycode: '0513', adcode: '320613' },
  { at: [117.18, 34.26], province: '江苏省', city: '徐州市', district: '云龙区', citycode: '0516', adcode: '320303' },
  { at: [121.47, 31.23], province: '上海市', city: [], district: '黄浦区', citycode: '021', adcode: '310101' },
];
const streets = ['星湖街', '苏州大道', '金鸡湖路', '人民路', '中山路', '解放路', '建设路'];

const METRES_PER_DEGREE = 111_195;

/**
 * In metres, on a flat map: a degree of longitude is shrunk by the cosine of the first point's
 * latitude, to about 0.85 of its length at 31.3°.
 */
export function distance([x1, y1]: Point, [x2, y2]: Point): number {
  const width = Math.cos((y1 * Math.PI) / 180);
  return Math.hypot((x1 - x2) * width, y1 - y2) * METRES_PER_DEGREE;
}

export const addressOf = (at: Point) => {
  const { at: _, ...city } = cities.reduce((best, other) => (distance(at, other.at) < distance(at, best.at) ? other : best));
  // Rounding to 1/500 of a degree lets points some 200 m apart share an address. Latitude stays
  // within ±45,000 here, so the factor keeps different cells from getting the same sum.
  const { pick, between } = seeded(Math.round(at[0] * 500) * 100_003 + Math.round(at[1] * 500));
  return { ...city, street: `${pick(streets)}${between(1, 400)}号` };
};

export function fullAddressOf(at: Point) {
  const { province, city, district, street } = addressOf(at);
  // An empty list turns into an empty text here, so 上海市 is directly followed by its district.
  return `${province}${city}${district}${street}`;
}
