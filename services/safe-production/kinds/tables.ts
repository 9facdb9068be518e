import { pick } from 'es-toolkit';

import { now, opened } from '~/core/ticket/model/fills';
import { textOf } from '~/core/ticket/model/names';
import { person, section, time, type FieldRow } from '~/core/ticket/model/rows';
import { MoveType, POSITION, type Column, type DialogInput, type RowTable } from '~/core/ticket/model/RowTable';
import type { TicketRecord, TicketRule } from '~/core/ticket/model/TicketKind';

const idsOf = ({ uuid, base_uuid }: TicketRecord, ticket: string) => ({ uuid: uuid || '', base_uuid: base_uuid || ticket });

const byNumber = (words: string, field = 'order_no'): RowTable['remove'] => ({
  question: row => ({ title: words + textOf(row[field]), message: '', yes: '确认' }),
});

const required = (name: string, field: string): DialogInput => ({ label: `${name}：`, field, hint: `${name}不能为空` });

// prettier-ignore
export const workContent: RowTable = {
  of: 'Gzrw',
  groups: [{ title: '工作任务：', columns: [['工作地点', 'gzdd', 1], ['工作内容', 'gznr', 2]] }],
};

const tasksWith = (...columns: readonly Column[]): RowTable => ({
  of: 'Gzrw',
  groups: [{ columns: [['序号', 'order_no', 1], ...columns], inputs: columns.map(([name, field]) => required(name, field)) }],
  dialog: {
    rules: [
      ['gznr', '工作内容不能为空'],
      ['gzdd', '工作地点不能为空'],
    ],
    body: (row, ticket) => ({
      ...idsOf(row, ticket),
      ...pick(
        row,
        columns.map(([, field]) => field),
      ),
    }),
  },
  remove: byNumber('确认删除序号'),
});

export const draftTasks = tasksWith(['工作地点', 'gzdd', 1], ['工作内容', 'gznr', 2]);
export const draftTasksByDevice = tasksWith(['线路或设备名称', 'dev_name', 2], ['工作地点', 'gzdd', 2], ['工作内容', 'gznr', 2]);

// prettier-ignore
export const groundWires: RowTable = {
  of: 'Ygjdx',
  groups: [{ title: '应挂的接地线：', columns: [['线路名称', 'sdline_name', 2], ['杆号', 'sdpole_name', 1], ['接地线编号', 'jdxbh', 1]] }],
};

// prettier-ignore
const wireColumns: Column[] = [['路线名称', 'sdline_name', 2], ['杆号', 'sdpole_name', 2], ['接地线编号', 'jdxbh', 2]];

export const draftGroundWires: RowTable = {
  of: 'Ygjdx',
  groups: [
    {
      title: '应挂接地线：',
      columns: [['序号', 'order_no', 1], ...wireColumns],
      inputs: wireColumns.map(([name, field]) => ({ label: `${name}：`, field })),
    },
  ],
  dialog: { body: (row, ticket) => ({ ...row, ...idsOf(row, ticket) }) },
  remove: byNumber('确认删除序号'),
};

export const SafetyMeasureType = { SWITCH: '10', GROUND_LEAD: '20', SIGN_BOARD: '30' } as const;
const { SWITCH, GROUND_LEAD, SIGN_BOARD } = SafetyMeasureType;

export const measureKinds = [
  { code: SWITCH, title: '开关闸刀：', caption: '应拉断路器（开关）、隔离开关（刀闸）' },
  { code: GROUND_LEAD, title: '接地线：', caption: '应装接地线、应合接地刀闸（注明确实地点、名称以及接地编号）' },
  { code: SIGN_BOARD, title: '遮拦与标识牌：', caption: '应设遮拦、应挂标示牌及防止二次回路误碰等措施', inDialog: '）' },
];

// The service spells the field `conent`.
// prettier-ignore
export const safetyMeasures: RowTable = {
  of: 'Aqcs',
  groups: measureKinds.map(({ code, caption }) => ({ filter: { aqcs_type: code }, columns: [[caption, 'conent', 4], ['已执行', 'is_execute', 1, 'box']] })),
  tick: row => row,
};

export const draftSafetyMeasures: RowTable = {
  of: 'Aqcs',
  groups: measureKinds.map(({ code, title, caption, inDialog = '' }) => ({
    title,
    filter: { aqcs_type: code },
    columns: [
      ['序号', 'order_no', 1],
      [caption, 'conent', 4],
    ],
    inputs: [{ label: `${caption}${inDialog}:`, field: 'conent', hint: `${caption}${inDialog}不能为空` }],
  })),
  dialog: {
    rules: [['conent', '工作内容不能为空']],
    body: ({ uuid, conent, aqcs_type: type }, ticket) => ({
      uuid: uuid || '',
      base_uuid: ticket,
      conent,
      is_execute: 'false',
      aqcs_type: [SWITCH, GROUND_LEAD].find(code => code === textOf(type)) ?? SIGN_BOARD,
    }),
  },
  remove: byNumber('确认删除'),
};

/** A row holds a note of the issuer and a supplement of the permitter; each of them sees and changes only the own. */
const notesIn = (field: string, other: string, title: string, vacant?: (row: TicketRecord) => boolean): RowTable => ({
  of: 'Zysx',
  looks: 'notes',
  mustBeFresh: true,
  groups: [
    { title: `${title}：`, holds: row => row[field], columns: [[title, field, 1]], inputs: [{ label: title, field, multiline: true }] },
  ],
  dialog: {
    rules: [[field, '请输入注意事项']],
    body: (row, ticket) => ({ base_uuid: ticket, uuid: '', zysx: '', ...row, [other]: row[other] ?? null }),
    vacant,
  },
  remove: {
    question: row => ({ title: '删除安全事项', message: `确定删除：${textOf(row[field])}`, yes: '确定', style: 'destructive' }),
    rest: row => (row[other] ? { ...row, [field]: '' } : undefined),
  },
});

export const issuerNotes = notesIn('zysx', 'bc_zysx', '工作地点保留带电部分或注意事项');
export const supplements = notesIn('bc_zysx', 'zysx', '补充工作地点保留带电部分和安全措施', row => !row.bc_zysx);

interface PeriodWords {
  /** Of the editor. */
  route: string;
  /** A field as the service spells it. */
  key: (snakeKey: string) => string;
  /** The row of "kg_gzfzr" and its kin. */
  personOf: (stem: string, label: string) => FieldRow;
  /** The table shows the end of the work first, and numbers no rows. */
  endFirst?: boolean;
}

/** When the work began and ended each day, and who led and who permitted it. */
export function periodsBy({ route, key, personOf, endFirst }: PeriodWords) {
  function edge(stem: string, name: string) {
    const [leader, permitter] = [personOf(`${stem}_gzfzr`, '负责人'), personOf(`${stem}_gzxkr`, '许可人')];
    const columns: Column[] = [
      [`${name}时间`, key(`${stem}_time`), endFirst ? { width: 100 } : 1.5],
      ['负责人', key(`${stem}_gzfzr_name`), 1],
      ['许可人', key(`${stem}_gzxkr_name`), 1],
    ];
    const rules: TicketRule[] = [
      [key(`${stem}_time`), `${name}时间必填`],
      [leader.name, `${name}负责人必填`],
      [permitter.name, `${name}许可人必填`],
    ];
    return { columns, rules, rows: [time(key(`${stem}_time`), `${name}时间`), leader, permitter] };
  }
  const [start, end] = [edge('kg', '开工'), edge('sg', '收工')];
  const columns: Column[] = endFirst ? [...end.columns, ...start.columns] : [['序号', POSITION, 0.5], ...start.columns, ...end.columns];
  return {
    groups: [{ title: '每日开工和收工时间', columns }],
    editor: {
      route,
      title: '每日开工、收工时间',
      rows: [section('基本信息'), ...start.rows, ...end.rows],
      fill: { [key('kg_time')]: opened, [key('sg_time')]: now },
      rules: [...start.rules, ...end.rules],
    },
    remove: {
      question: (_, position) => ({ title: '删除开工和收工时间', message: `确定删除序号：${position}`, yes: '确定', style: 'destructive' }),
    },
  } satisfies Partial<RowTable>;
}

export const workPeriods: RowTable = {
  of: 'Mrksg',
  needsList: true,
  ...periodsBy({ route: 'WorkDemandPeriodEdit', key: name => name, personOf: (stem, label) => person(stem, label, { absent: 'omit' }) }),
};

// prettier-ignore
export const operationSteps: RowTable = {
  of: 'Czbz',
  keys: 'camel',
  loadsOn: true,
  needsList: true,
  mustBeFresh: true,
  manner: 'lenient',
  groups: [{ columns: [['顺序', 'orderNo', 1], ['操作前检查', 'isCzqjc', 2, 'box'], ['操作项目', 'czxm', 4], ['操作后检查', 'isCzhjc', 2, 'box'], ['备注', 'bz', 2]] }],
  tick: ({ uuid, isCzqjc, isCzhjc, czxm, bz }, ticket) => ({ base_uuid: ticket, uuid, is_czqjc: isCzqjc, is_czhjc: isCzhjc, czxm, bz }),
};

export const OPERATIONS_PATH = '/aqsc-czp-microservice-business/aqsc';

export const byMoveType = (path: string): RowTable['move'] => ({
  path,
  body: ({ uuid, baseUuid, orderNo }, direction) => ({ uuid, baseUuid, moveType: MoveType[direction], orderNo }),
});

// prettier-ignore
export const draftOperationSteps: RowTable = {
  of: 'Czbz',
  keys: 'camel',
  loadsOn: true,
  groups: [
    {
      columns: [['顺序', 'orderNo', 1], ['操作项目', 'czxm', 2], ['备注', 'bz', 2], ['排序', '', 2, 'arrows']],
      inputs: [{ label: '操作项目：', field: 'czxm' }, { label: '备注：', field: 'bz' }],
    },
  ],
  dialog: {
    body: ({ uuid, baseUuid, isCzqjc, isCzhjc, czxm, bz }, ticket) => ({
      uuid: textOf(uuid),
      base_uuid: baseUuid || ticket,
      is_czqjc: textOf(isCzqjc),
      is_czhjc: textOf(isCzhjc),
      czxm: textOf(czxm),
      bz: textOf(bz),
    }),
  },
  move: byMoveType(`${OPERATIONS_PATH}/czp/moveAqscCzpCzbz`),
  remove: byNumber('确认删除序号', 'orderNo'),
};
