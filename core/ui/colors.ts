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
