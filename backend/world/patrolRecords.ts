/**
 * Gives the patrol tasks of five business lines one common shape, and lists the check items of the
 * DN line. Almost all fields are optional, since a station's task carries reportList, a route
 * xslxlist and scanlist, and a DN task errorDevList. Item codes come from positions in the
 * catalogue: 散热风扇, second in the third group, is 302, so inserting an entry shifts the codes
 * behind it.
 */
export type PatrolLine = 'distribution' | 'safeProduction' | 'standard' | 'pv' | 'dn';

/**
 * Readings are there once the point has been walked, and errorinfo where something was wrong.
 */
export interface RoutePoint extends Partial<
  Record<'errorinfo' | 'ia' | 'ua' | 'ib' | 'ub' | 'ic' | 'uc' | 'pft' | 'pt' | 'supwh' | 't', string>
> {
  id: string;
  idbm: string;
  name: string;
  cls: string;
  zdslist: { xsnr: string; jcbz: string; status: string }[];
  errorpicurls?: string[];
}

export type CheckIn = Record<'uuid' | 'sbid' | 'sbmc' | 'sblx' | 'type' | 'time' | 'user', string>;

// prettier-ignore
type Text =
  | 'taskNo' | 'factoryId' | 'factoryName' | 'address' | 'tourTypeName' | 'tourProperty' | 'tourPropertyName' | 'tourContent' | 'bz' | 'tourTime'
  | 'xsfwName' | 'xslxId' | 'xslxName' | 'bzrName' | 'bzTime' | 'weather' | 'temp' | 'startTime' | 'endTime' | 'jlContent' | 'xsxjContent'
  | 'xsrId' | 'xsrName' | 'xsrTelephone' | 'xscyId' | 'xscyName' | 'qrrId' | 'qrrName' | 'qrrTelephone' | 'qrTime' | 'fjQrr'
  | 'shrId' | 'shrName' | 'shjlFlag' | 'shMemo' | 'gdrId' | 'gdrName' | 'gdjlFlag' | 'gdMemo';

/** A task of any business line. */
export interface Patrol extends Partial<Record<Text, string>> {
  latitude?: number;
  longitude?: number;
  reportList?: { devName: string; jlContent?: string; xsxjContent?: string }[];
  xslxlist?: RoutePoint[];
  /**
   * 0 before the walk, the length of xslxlist after it.
   */
  curXslxIndex?: number;
  xslxsfsm?: boolean;
  scanlist?: CheckIn[];
  errorDevList?: object[];
}

// prettier-ignore
const catalogue = {
  光伏组件: ['组件表面', '组件背板', '接线盒', '组件边框及压块', '支架及基础', '直流电缆'],
  汇流箱: ['箱体及门锁', '熔断器', '防雷模块', '接线端子'],
  逆变器: ['运行指示', '散热风扇', '进出线端子', '通讯状态'],
  并网柜: ['并网断路器', '计量电表', '接地装置'],
  站区环境: ['屋面排水', '检修通道', '消防器材', '警示标识'],
};

/** What every DN patrol checks. */
export const checkItemGroups = Object.entries(catalogue).map(([name, items], group) => ({
  code: `${group + 1}0`,
  name,
  children: items.map((item, at) => ({ code: `${group + 1}0${at + 1}`, name: item })),
}));
