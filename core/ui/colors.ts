/** Token, then its HSL triple in the light and in the dark set. Class names name colours by these tokens. */
const tokens = {
  brand: ['207, 98.2%, 43.9%', '217.2 91.2% 59.8%'],
  'brand-foreground': ['210 40% 98%', '222.2 47.4% 11.2%'],
  background: ['0 0% 100%', '222.2 84% 4.9%'],
  foreground: ['222.2 84% 4.9%', '210 40% 98%'],
  card: ['0 0% 100%', '222.2 84% 4.9%'],
  'card-foreground': ['222.2 84% 4.9%', '210 40% 98%'],
  popover: ['0 0% 100%', '222.2 84% 4.9%'],
  'popover-foreground': ['222.2 84% 4.9%', '210 40% 98%'],
  primary: ['207, 98.2%, 43.9%', '217.2 91.2% 59.8%'],
  'primary-foreground': ['210 40% 98%', '222.2 47.4% 11.2%'],
  secondary: ['210 40% 96.1%', '217.2 32.6% 17.5%'],
  'secondary-foreground': ['222.2 47.4% 11.2%', '210 40% 98%'],
  muted: ['210 40% 96.1%', '217.2 32.6% 17.5%'],
  'muted-foreground': ['215.4 16.3% 46.9%', '215 20.2% 65.1%'],
  accent: ['210 40% 96.1%', '217.2 32.6% 17.5%'],
  'accent-foreground': ['222.2 47.4% 11.2%', '210 40% 98%'],
  destructive: ['0 84.2% 60.2%', '0 62.8% 30.6%'],
  'destructive-foreground': ['210 40% 98%', '210 40% 98%'],
  border: ['214.3 31.8% 91.4%', '217.2 32.6% 17.5%'],
  input: ['214.3 31.8% 91.4%', '217.2 32.6% 17.5%'],
  ring: ['207, 98.2%, 43.9%', '224.3 76.3% 48%'],
  'chart-1': ['12 76% 61%', '220 70% 50%'],
  'chart-2': ['173 58% 39%', '160 60% 45%'],
  'chart-3': ['197 37% 24%', '30 80% 55%'],
  'chart-4': ['43 74% 66%', '280 65% 60%'],
  'chart-5': ['27 87% 67%', '340 75% 55%'],
} as const;

export type ColorToken = keyof typeof tokens;
type Colors = Record<ColorToken, string>;

const pick = (set: 0 | 1, text: (triple: string) => string) =>
  Object.fromEntries(Object.entries(tokens).map(([token, triples]) => [token, text(triples[set])])) as Colors;

export const DefaultLightHSLColorValues = pick(0, triple => triple);
export const DefaultDarkHSLColorValues = pick(1, triple => triple);
export const DefaultLightColors = pick(0, triple => `hsl(${triple})`);
export const DefaultDarkColors = pick(1, triple => `hsl(${triple})`);

export const ChartLineColors = ['#2B97E5', '#45C5B4', '#B5D139', '#FBE842', '#FBA73F', '#EF52A3', '#9659E1'];

/** The n-th category takes the colour at n modulo 12. */
export const ChartCategoryColors = [
  '#027BDE',
  '#57B2EB',
  '#579CEB',
  '#B5D9F8',
  '#27B6A8',
  '#8FE2D1',
  '#5EB627',
  '#B7E28F',
  '#9FC516',
  '#C9DC5F',
  '#AF7AE8',
  '#C89DF0',
];

type Step = 1 | 2 | 3 | 4 | 5 | 6 | 7 | 8 | 9 | 10;

const numbered = <Key extends number>(colors: string[]) =>
  Object.fromEntries(colors.map((color, at) => [at + 1, color])) as Record<Key, string>;

/** Ten shades of a colour, lightest first; the sixth is the colour itself. */
function createPlate(colors: string[]) {
  if (colors.length !== 10) throw new Error('Color plate should have 10 colors');
  const steps = numbered<Step>(colors);
  return { ...steps, DEFAULT: steps[6] };
}

// prettier-ignore
export const light = {
  red: createPlate(['#FFF1E8', '#F8CDB5', '#F2A785', '#EB8157', '#E55A2B', '#DE3202', '#BA2301', '#951701', '#710D00', '#4D0600']),
  orange: createPlate(['#FFF8E8', '#FEE7BD', '#FDD493', '#FCBF69', '#FBA73F', '#FA8C16', '#CF6B0E', '#A34D07', '#783303', '#4D1D00']),
  green: createPlate(['#F5FFE8', '#D6F0B9', '#B7E28F', '#98D368', '#7AC545', '#5EB627', '#479C19', '#32810E', '#216706', '#134D00']),
  cyan: createPlate(['#E8FFF9', '#B9F0E4', '#8FE2D1', '#68D3C1', '#45C5B4', '#27B6A8', '#199C93', '#0E817D', '#066767', '#004A4D']),
  blue: createPlate(['#E8F8FF', '#B5E3F8', '#85CCF2', '#57B2EB', '#2B97E5', '#027BDE', '#0161BA', '#014895', '#003371', '#00204D']),
  gray: numbered<Step | 11 | 12 | 13>(['#FFFFFF', '#FAFAFA', '#F5F5F5', '#F0F0F0', '#D9D9D9', '#BFBFBF', '#8C8C8C', '#595959', '#434343', '#262626', '#1F1F1F', '#141414', '#000000']),
};
