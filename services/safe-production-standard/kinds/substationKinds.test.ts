import { defineTicket } from '~/core/ticket/defineTicket';
import { getStatusList, pathsOf } from '~/core/ticket/model/names';
import type { TicketKind, TicketRecord } from '~/core/ticket/model/TicketKind';

import { backBrake } from './backBrake';
import { backBrakeNetwork } from './backBrakeNetwork';
import { backBrakeNew, backBrakePhotovoltaic } from './backBrakeNew';
import { safetyPrecaution } from './safetyPrecaution';
import { stationFirst } from './stationFirst';
import { stationSecond } from './stationSecond';
import { notesOf } from './tables';

const PTM = '/ptm-microservice-business/ptm';
const PVM = '/pvm-microservice-business/pvm';

// The app and the local back end would share a slip in these.
// prettier-ignore
test.each<[TicketKind, string, string, string, string, string]>([
  [backBrake, `${PTM}/bddzczp/`, 'queryPtmBddzczpData', 'initPtmBddzczpDetail', 'sendInZj', 'ptm_bddzczp_xk,ptm_bddzczp_zj'],
  [backBrakeNew, `${PTM}/newbddzczp/`, 'queryPtmBddzczpData', 'initPtmBddzczpDetail', 'sendInZj', 'ptm_new_bddzczp_sh,ptm_new_bddzczp_zj'],
  [backBrakeNetwork, `${PTM}/pwdzczp/`, 'queryPtmPwdzczpData', 'initPtmPwdzczpDetail', 'sendInZj', 'ptm_pwdzczp_np,ptm_pwdzczp_sh,ptm_pwdzczp_zj'],
  [safetyPrecaution, `${PTM}/aqcsczp/`, 'queryPtmAqcsczpData', 'initPtmAqcsczpDetail', 'sendInZj', 'ptm_aqcsczp_sh,ptm_aqcsczp_zj'],
  [backBrakePhotovoltaic, `${PVM}/dzczp/`, 'page', 'init', 'zj/send', 'pvm_dzczp_sh,pvm_dzczp_zj'],
  [stationFirst, `${PTM}/bdyzgzp/`, 'queryPtmBdyzgzpData', 'initPtmBdyzgzpDetail', 'sendInZj', 'ptm_bdyzgzp_qf,ptm_bdyzgzp_js,ptm_bdyzgzp_xk,ptm_bdyzgzp_zj'],
  [stationSecond, `${PTM}/bdezgzp/`, 'queryPtmBdezgzpData', 'initPtmBdezgzpDetail', 'sendInZj', 'ptm_bdezgzp_qf,ptm_bdezgzp_xk,ptm_bdezgzp_zj'],
])('the paths and statuses of kind %#', (kind, below, ...expected) => {
  const { list, detail, write } = pathsOf(kind);
  const methods = [list, detail, write('zj', 'send')].map(path => path.replace(below, ''));
  expect([...methods, getStatusList(kind)[0]?.id]).toEqual(expected);
});

// prettier-ignore
test.each<[TicketKind, TicketRecord, TicketRecord]>([
  [backBrake, { czKssj: '2024-05-06 09:40:00' }, { czJssj: '2024-05-06 10:10:00' }],
  [backBrake, { czKssj: new Date(2024, 4, 6, 9, 40).getTime() }, { czJssj: '2024-05-06 10:10:00' }],
  [backBrakeNew, { cz_kssj: '2024-05-06 23:50:00' }, { cz_jssj: '2024-05-07 00:05:00' }],
  [backBrakeNetwork, { cz_kssj: '2024-05-06 09:40:00' }, { cz_jssj: '2024-05-06 09:55:00' }],
  [backBrakePhotovoltaic, { czKssj: '2024-05-06 09:40:00' }, { czJssj: '2024-05-06 09:55:00' }],
  [safetyPrecaution, { czKssj: '2024-05-06 08:00:00' }, { czJssj: '2024-05-06 08:30:00', gzjsTime: '2024-05-06 08:30:00' }],
])('the end of an operation follows its stored start, kind %#', (kind, stored, filled) => {
  expect(defineTicket(kind).initDetail({ status: `${kind.statusPrefix}zj`, ...stored })).toMatchObject(filled);
});

test('half a pair is left out or kept, by kind and role', () => {
  const sent = (kind: TicketKind, record: TicketRecord) => {
    const { parseDetail, formatDetail } = defineTicket(kind);
    return JSON.parse(JSON.stringify(parseDetail(formatDetail(record))));
  };
  expect(sent(backBrake, { qfrId: '1', czyId: '2' })).toEqual({ czyId: '2' });
  expect(sent(safetyPrecaution, { jhrId: '1', hbddyId: '2', zjResult: '2' })).toEqual({ hbddyId: '2', zjResult: '0' });
  expect(sent(stationFirst, { qfr_id: '1', xk_tjzjr_id: '2' })).toEqual({ xk_tjzjr_id: '2', type_name: '变电站第一种' });
  expect(sent(stationSecond, { qfr_id: '1' })).toEqual({ qfr_id: '1', type_name: '变电站第二种' });
});

test('a supplement is saved for the ticket that its row names, or else for the one on show', () => {
  const bodyOf = (row: TicketRecord) =>
    notesOf().supplements.dialog?.body({ uuid: 'n1', zysx: '母线带电', bc_zysx: '已挂红布幔', ...row }, 't1');
  expect(bodyOf({ base_uuid: null })).toEqual({ base_uuid: 't1', uuid: 'n1', zysx: '母线带电', bc_zysx: '已挂红布幔' });
  expect(bodyOf({ base_uuid: 't2' })).toMatchObject({ base_uuid: 't2' });
});
