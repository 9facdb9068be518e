import { kept, shown, table } from '~/core/ticket/model/rows';
import type { RowTable } from '~/core/ticket/model/RowTable';
import type { TicketKind } from '~/core/ticket/model/TicketKind';
import { measureKinds, workContent } from '~/services/safe-production/kinds/tables';

import { ofPvService, pvRows, WorkDemandType } from './services';
import { stationSteps } from './stationSteps';
import { notesOf, periodsOf } from './tables';

const service = ofPvService('yzgzp');
const rows = (of: string) => pvRows('yzgzp', of);

export const pvTasks: RowTable = { ...workContent, ...rows('gzrw') };
export const pvPeriods = periodsOf({ route: 'PhotovoltaicWorkDemandPeriodEdit', service: rows('mrksg') });

// prettier-ignore
const measures: RowTable = {
  ...rows('aqcs'),
  groups: measureKinds.map(({ code, caption }) => ({ filter: { aqcsType: code }, columns: [[caption, 'content', 4], ['已执行', 'isExecute', 1, 'box']] })),
  asks: ({ ticket, filter, pageNo, limit }) => ({ baseUuid: ticket, type: filter?.aqcsType, pageNo, pageSize: limit }),
  tick: row => row,
};

export const pvStationFirst: TicketKind = {
  kind: WorkDemandType.GF_STATION_FIRST,
  route: 'PhotovoltaicSubstationFirst',
  ...service,
  manner: 'terse',
  listedWith: { orgNo: '', yearMonth: '' },
  nodes: 'snake',
  nodesTravel: true,
  period: 'jhgz',
  card: { about: ['epowersystemName', 'devName'], nobody: '' },
  isSaveAttachment: '1',
  constants: { type_name: WorkDemandType.GF_STATION_FIRST },
  tabs: [
    {
      title: '内容',
      rows: [
        shown('orgName', '单位名称'),
        shown('type_name', '工作票种类'),
        shown('epowersystemName', '光伏站'),
        shown('devName', '设备'),
        shown('gzfzrName', '工作负责人（监护人）'),
        shown('jxbzName', '班组'),
        shown('gzbryName', '工作班人员（不包括负责人）：'),
        shown('gzbrys', '工作班组人员数：'),
        shown('gzscmc', '工作的光伏电站名称及设备双重名称：', { above: true }),
        table(pvTasks),
        shown('jhgzKssj', '计划工作开始时间'),
        shown('jhgzJssj', '计划工作结束时间'),
        shown('tjqfrName', '签发人'),
      ],
    },
    { title: '安全措施', rows: [table(measures)], editedAt: 'xk' },
  ],
  steps: stationSteps({
    keys: 'camel',
    received: '收到操作票时间必填',
    attachments: kept(`${service.path}/attachment`),
    notes: notesOf(rows('zysx')),
    periods: pvPeriods,
  }),
};
