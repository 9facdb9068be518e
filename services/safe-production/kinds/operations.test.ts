import { range } from 'es-toolkit';

import { operationTickets } from '~/backend/world/flows/operationTickets';
import { findUser } from '~/backend/world/organisations';
import { ticketPdf } from '~/backend/world/tickets/ticketPdf';
import { call } from '~/core/api/call';
import { startLocalBackEnd } from '~/core/testing/localBackEnd';
import { detailOf, listOf, writeOf } from '~/core/ticket/endpoints';
import { formOfSteps } from '~/core/ticket/model/formOf';
import { getStatusList } from '~/core/ticket/model/names';
import type { TicketKind, TicketRecord } from '~/core/ticket/model/TicketKind';
import { loadRows } from '~/core/ticket/table/useRows';
import { writeTicket } from '~/core/ticket/writeTicket';
import { formatDetail, parseDetail } from '~/core/workflow/pairs';

import { operationDemand } from './operationDemand';
import { draftOperationSteps, operationSteps } from './tables';

const backEnd = startLocalBackEnd();
beforeEach(() => backEnd.signIn());

const demo = findUser('demo')!;
const CZP = '/aqsc-czp-microservice-business/aqsc/czp';
const load = (kind: TicketKind, uuid: unknown) => call(detailOf(kind), { flag: 2, uuid });
const lastTo = (method: string) => backEnd.sent.findLast(({ line }) => line.endsWith(method));
const keysSentTo = (method: string) => [...new URLSearchParams(String(lastTo(method)?.body)).keys()].join(' ');

type Name = keyof typeof operationTickets;
const at = (name: Name, code: string) => operationTickets[name].list(demo).filter(({ record }) => record.status.endsWith(`_${code}`));
const mineAt = (name: Name, code: string) => at(name, code).filter(({ record }) => operationTickets[name].mayActOn(record.uuid, demo));

/** An archived ticket's fields, with the demo user as everybody. */
function wholeTicket(name: Name): TicketRecord {
  const { record } = at(name, 'gd')[0]!;
  const people = Object.keys(record).filter(key => /r(_id|Id)$/.test(key));
  return { ...record, ...Object.fromEntries(people.map(key => [key, 'demo'])), uuid: undefined, status: undefined, tables: undefined };
}

test('a switching ticket goes from its draft to the archive, but not with a step undone', async () => {
  const kind = operationDemand;
  const record = await writeTicket(kind, 'np', 'save', { ...wholeTicket('operationDemand'), taskNo: undefined, attachUrl: ['a.jpg'] });
  const ticket = String(record.uuid);
  const steps = () => loadRows(kind, operationSteps, { ticket, filter: undefined });
  const post = (method: string, body: object) => call(writeOf(kind, `${CZP}/${method}AqscCzpCzbz`), body);
  for (const czxm of ['验电', '多余', '拉闸']) await post('save', draftOperationSteps.dialog!.body({ czxm }, ticket));
  const [first, second, third] = await steps();
  await expect(post('move', draftOperationSteps.move!.body(first!, 'up'))).rejects.toThrow();
  await post('delete', { uuids: second!.uuid });
  await post('move', draftOperationSteps.move!.body(third!, 'up'));
  expect(lastTo('moveAqscCzpCzbz')?.body).toBe(`uuid=${third!.uuid}&baseUuid=${ticket}&moveType=10&orderNo=3`);
  expect((await steps()).map(({ orderNo, czxm }) => [orderNo, czxm].join(''))).toEqual(['1拉闸', '2验电']);

  await writeTicket(kind, 'np', 'send', record);
  await writeTicket(kind, 'xk', 'send', { ...record, xkResult: '0' });
  expect(await load(kind, ticket)).toMatchObject({ status: 'aqsc_czp_np', taskNo: record.taskNo, flTime: record.flTime });
  await writeTicket(kind, 'np', 'send', record);
  await writeTicket(kind, 'xk', 'send', record);

  const unfinished = { ...record, zjResult: '0' };
  await expect(writeTicket(kind, 'zj', 'save', unfinished)).rejects.toThrow('请完成所有操作步骤');
  const unchecked = { ...kind, steps: { zj: { ...kind.steps.zj!, ticked: undefined } } };
  await expect(writeTicket(unchecked, 'zj', 'send', unfinished)).rejects.toThrow('保存失败');
  for (const row of await steps()) await post('save', operationSteps.tick!({ ...row, isCzqjc: '1', isCzhjc: '1' }, ticket, row));
  await writeTicket(kind, 'zj', 'send', unfinished);

  expect(await load(kind, ticket)).toMatchObject({ status: 'aqsc_czp_gd', attachUrl: ['a.jpg'] });
  expect(['sendInNp', 'sendInXk', 'sendInZj'].map(keysSentTo)).toEqual([
    'org_no org_name substation_id substation_name dev_id dev_name fly_id fly_name sly_id sly_name jhy_id jhy_name czy_id czy_name ' +
      'tjxkr_id tjxkr_name fl_time czrw wxdfx uuid task_no isSaveAttachment',
    'uuid xk_sdczp_time xkr_id xkr_name xk_time xk_result czy_id jhy_id jhy_name tjzjr_id tjzjr_name attachUrl isSaveAttachment',
    'uuid zj_sdczp_time zjr_id zjr_name zj_time zj_result xkr_id cz_kssj cz_jssj attachUrl isSaveAttachment',
  ]);
  const tickets = operationTickets.operationDemand;
  const printed = JSON.stringify(ticketPdf(tickets, tickets.get(ticket, demo).record));
  expect(printed).toMatch(/\["1","是","拉闸","是",""\].*"执行结果","未完成"/);
  expect(printed).not.toContain('签发');
});

test.each([0, 150, 350])('a ticket that had %s steps gives all of its 201 in their order', async expected => {
  const { uuid } = at('operationDemand', 'np')[0]!.record;
  const write = writeOf(operationDemand, `${CZP}/saveAqscCzpCzbz`);
  const { length: there } = await loadRows(operationDemand, operationSteps, { ticket: uuid, filter: undefined });
  for (let number = there; number < 201; number++) await call(write, draftOperationSteps.dialog!.body({ czxm: `${number}` }, uuid));
  const rows = await loadRows(operationDemand, operationSteps, { ticket: uuid, filter: undefined }, { expected });
  expect(rows.map(({ orderNo }) => Number(orderNo))).toEqual(range(1, 202));
});

test('the permitter who is picked at 签发 gets the ticket; the list offers no filter for that step', async () => {
  const { record } = mineAt('operationDemand', 'qf')[0]!;
  const { pairs } = formOfSteps(operationDemand, ['np', 'qf']);
  const signed = {
    ...record,
    qfSdczpTime: '2025-03-01 08:00:00',
    qfTime: '2025-03-01 08:00:00',
    qfrId: 'demo',
    qfrName: '陈志远',
    qfResult: '1',
  };
  const values = { ...formatDetail<TicketRecord>(pairs, signed), tjxkr_node: { id: 'demomfa', name: '周建国' } };
  await writeTicket(operationDemand, 'qf', 'send', parseDetail(pairs, values));
  expect(operationTickets.operationDemand.mayActOn(record.uuid, findUser('demomfa')!)).toBe(true);
  expect(getStatusList(operationDemand).map(({ name, id }) => `${name} ${id.replaceAll('aqsc_czp_', '')}`)).toEqual([
    '全部 xk,zj,np',
    '拟票 np',
    '许可 xk',
    '终结 zj',
  ]);
});

test.each([
  ['flameFirst', '/rest-service/QVZ/aqscDhyz', 'Qf Xk Zj'],
  ['flameSecond', '/rest-service/QVZ/aqscDhez', 'Qf Xk Zj'],
  ['sendWorker', '/rest-service/QVZ/aqscPgd', 'Qf Zj'],
  ['electricPowerRepair', '/aqsc-gzp-microservice-business/aqsc/dlxlsgyjqxd', 'Xk Zj'],
] as const)('%s goes to the archive at %s, and leaves the lists when it is refused at once', async (name, path, methods) => {
  const { kind } = operationTickets[name];
  const codes = methods.toLowerCase().split(' ');
  const [first = ''] = codes;
  expect(mineAt(name, first).length).toBeGreaterThanOrEqual(3);
  const [passing, refused] = mineAt(name, first).map(({ record }) => ({ ...wholeTicket(name), uuid: record.uuid }));

  for (const code of codes) await writeTicket(kind, code, 'send', passing!);
  expect(backEnd.sent.filter(({ line }) => line.includes(path)).map(({ line }) => line.split(path)[1])).toEqual(
    methods.split(' ').map(method => `/sendIn${method}`),
  );
  expect((await load(kind, passing!.uuid)).status).toMatch(/_gd$/);

  await writeTicket(kind, first, 'send', { ...refused, [`${first}_result`]: '0' });
  const status = `${getStatusList(kind)[0]!.id},${kind.statusPrefix}gd`;
  const everything = { start: 0, limit: 100, status };
  const listed = (await call(listOf(kind), everything)).map(({ uuid }) => uuid);
  expect([listed.includes(passing!.uuid), listed.includes(refused!.uuid)]).toEqual([true, false]);
});
