import { orgs, OrgType } from './organisations';

export interface Code {
  value: string;
  name: string;
  content1?: string;
  content2?: string;
}

const passed = ['1 通过', '0 不通过'];
const qualified = ['1 合格', '0 不合格'];
const patrolKinds = ['10 日常巡视', '20 特殊巡视', '30 夜间巡视', '40 故障巡视', '50 保电巡视'];

/** By code type: values and their names, in the order of the lists that show them. */
const named: Record<string, readonly string[]> = {
  EventLevel: ['1 轻微', '2 普通', '3 严重'],
  ZBGL_QDLX: ['10 巡视', '20 抢修', '30 消缺', '40 值班', '50 现场施工', '60 其他'],

  FLAW_LEVEL: ['10 一般缺陷', '20 紧急缺陷', '30 严重缺陷'],
  FLAW_XQJG: ['10 已消缺', '20 部分消缺', '30 未消缺'],
  FLAW_YSJR: qualified,
  AQSCFLAW_SHFLAG: ['true 是', 'false 否'],
  AQSCFLAW_SHJG: passed,

  AQSCXS_XSXZ: patrolKinds,
  DNPXS_XSXZ: [...patrolKinds, '80 临时巡视'],
  AQSCXS_SBLX: ['BD 变电设备', 'SD 输电线路'],
  SQSCXS_SBLX: ['BD 变电设备', 'PW 配网设备'],
  SQGFFLAW_SBLX: ['GFZJ 光伏组件', 'NBQ 逆变器', 'HLX 汇流箱', 'XB 箱式变压器', 'ZJ 支架'],

  QXGL_YWLY: ['10 一键报修', '20 故障报警', '30 巡视发现', '40 电话报修'],
  QXGL_JJCD: ['10 紧急', '20 重要', '30 一般'],
  QXGL_CLJG: ['10 已修复', '20 临时处理', '30 未修复'],

  AQSC_CZP_QFJG: qualified,
  AQSC_CZP_SCJG: passed,
  AQSC_CZP_ZXJG: ['1 已完成', '0 未完成'],
  AQSC_BDYZGZP_SFJB: ['1 具备', '0 不具备'],
  AQSC_ZRGS: ['10 用户责任', '20 运维责任', '30 外力破坏', '40 恶劣天气', '50 上级电网'],
  Asset_DYDJ: ['04 交流380V', '10 交流10kV', '20 交流20kV', '35 交流35kV', '110 交流110kV'],
  YWFlag: ['1 有', '0 无'],

  ZDXH: ['KRD1000 KRD1000 集中器', 'KRD2000 KRD2000 集中器（4G）', 'KRD3000 KRD3000 边缘网关'],
};

/** The first two are read without a concentrator; "Y" stands for a model that new meters may have. */
const meterModels: Code[] = [
  { value: 'KRV3300X', name: 'KRV3300X 三相4G电表', content2: 'Y' },
  { value: 'KRV3300X-1', name: 'KRV3300X-1 单相4G电表', content2: 'Y' },
  { value: 'KRV3200', name: 'KRV3200 三相多功能电表', content2: 'Y' },
  { value: 'KRV3100', name: 'KRV3100 单相电表', content2: 'Y' },
  { value: 'KRW100', name: 'KRW100 远传水表', content2: 'Y' },
  { value: 'KRV2000', name: 'KRV2000 三相电表（停产）', content2: 'N' },
];

const spelled = (entry: string): Code => {
  const [value = '', ...name] = entry.split(' ');
  return { value, name: name.join(' ') };
};

const units = () =>
  [...orgs.values()]
    .filter(({ orgType }) => orgType !== OrgType.consumer)
    .map(({ orgNo, orgName, parentNo, orgType }) => ({ value: orgNo, name: orgName, content1: parentNo, content2: orgType }));

/** Customers whose bills don't start on the first: the name is the day of the month. */
const settleDays = () =>
  [...orgs.values()]
    .filter(({ orgNo, orgType }) => orgType === OrgType.consumer && Number(orgNo) % 3 === 0)
    .map(({ orgNo }) => ({ value: orgNo, name: '25' }));

const others: Record<string, () => Code[]> = { METERMODEL: () => meterModels, AQSC_DWPZ: units, SETTLE_DAY: settleDays };

/** The dictionary of a code type; an unknown one is empty. */
export const codesOf = (type: string): Code[] => others[type]?.() ?? (named[type] ?? []).map(spelled);

export const nameOfCode = (type: string, value: unknown) => codesOf(type).find(code => code.value === value)?.name;
