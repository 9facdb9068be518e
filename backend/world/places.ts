import { cities } from './names';
import { users } from './organisations';
import { seeded } from './seeded';

/** Of the cities, in the order of their branches. */
const centres = [
  [31.3, 120.62],
  [32.06, 118.8],
  [31.57, 120.3],
  [31.81, 119.97],
  [31.98, 120.89],
  [34.26, 117.18],
] as const;
const streets = ['星湖街', '金鸡湖大道', '人民路', '解放东路', '建设路', '科技园路'];

/** Where an organisation is: within a few kilometres of the centre of its branch's city. */
export function placeOf(orgNo: string) {
  const city = Math.max(0, Number(orgNo[1]) - 1);
  const [latitude, longitude] = centres[city] ?? centres[0];
  const { pick, between } = seeded(Number(orgNo));
  const near = (degrees: number) => (Math.round(degrees * 1000) + between(-40, 40)) / 1000;
  return { address: `${cities[city]}市${pick(streets)}${between(1, 400)}号`, latitude: near(latitude), longitude: near(longitude) };
}

/** Whom to ring there. A small customer may have named nobody. */
export const contactOf = (orgNo: string) => [...users.values()].find(user => user.orgNo === orgNo);
