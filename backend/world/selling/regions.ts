import { cities } from '../names';

export interface Region {
  id: number;
  code: string;
  name: string;
  /** 0 for a province, 1 for a city, 2 for a district. */
  level: number;
  parent_id?: number;
}

type Named = Record<string, string>;

/** By their codes, whose first two and four digits are those of the province and the city. */
const provinces: Named = { 320000: '江苏省', 330000: '浙江省', 340000: '安徽省' };
// prettier-ignore
const towns: Named = {
  320100: '南京市', 320200: '无锡市', 320300: '徐州市', 320400: '常州市', 320500: '苏州市', 320600: '南通市',
  330100: '杭州市', 330400: '嘉兴市', 340100: '合肥市',
};
// prettier-ignore
const districts: Named = {
  320102: '玄武区', 320113: '栖霞区', 320115: '江宁区', 320205: '锡山区', 320213: '梁溪区', 320214: '新吴区',
  320302: '鼓楼区', 320303: '云龙区', 320312: '铜山区', 320402: '天宁区', 320411: '新北区', 320412: '武进区',
  320505: '虎丘区', 320506: '吴中区', 320571: '工业园区', 320612: '通州区', 320613: '崇川区', 320614: '海门区',
  330108: '滨江区', 330109: '萧山区', 330402: '南湖区', 330411: '秀洲区', 340104: '蜀山区', 340111: '包河区',
};

const provinceCodeOf = (code: string) => `${code.slice(0, 2)}0000`;
const cityCodeOf = (code: string) => `${code.slice(0, 4)}00`;

/** Ids are the service's own, and not the codes. */
const idOf = (code: string) => Object.keys({ ...provinces, ...towns, ...districts }).indexOf(code) + 1;

export function regionsOfLevel(level: number): Region[] {
  const parentCodeOf = [undefined, provinceCodeOf, cityCodeOf][level];
  return Object.entries([provinces, towns, districts][level] ?? {}).map(([code, name]) => ({
    id: idOf(code),
    code,
    name,
    level,
    parent_id: parentCodeOf && idOf(parentCodeOf(code)),
  }));
}

export const regionName = (code: string): string | undefined => provinces[code] ?? towns[code] ?? districts[code];

/** The codes of where a customer is: in one of the districts of its branch's city. */
export function regionCodesOf(orgNo: string) {
  const cityName = `${cities[Number(orgNo[1]) - 1]}市`;
  const own = Object.keys(districts).filter(code => towns[cityCodeOf(code)] === cityName);
  const area = own[(Number(orgNo.slice(-2)) - 1) % own.length] ?? '';
  return { province: provinceCodeOf(area), city: cityCodeOf(area), area };
}
