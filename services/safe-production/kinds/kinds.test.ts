import { operationTickets } from '~/backend/world/flows/operationTickets';
import { workTickets } from '~/backend/world/flows/workTickets';
import { mailboxOf } from '~/backend/world/mailboxes';
import { findUser } from '~/backend/world/organisations';
import { ticketPdf } from '~/backend/world/tickets/ticketPdf';
import { deliverMessages, tasksOf } from '~/backend/world/workflows';
import { call } from '~/core/api/call';
import { startLocalBackEnd } from '~/core/testing/localBackEnd';
import { detailOf, listOf, writeOf } from '~/core/ticket/endpoints';
import { getStatusList, pathsOf } from '~/core/ticket/model/names';
import type { TicketKind, TicketRecord } from '~/core/ticket/model/TicketKind';
import { writeTicket } from '~/core/ticket/writeTicket';

import { workKinds } from './listed';

// The app and the local back end share the kinds, and so any slip in them: here the names are spelled out.

const backEnd = startLocalBackEnd();
beforeEach(() => backEnd.signIn());

const demo = findUser('demo')!;
const SERVICE = '/aqsc-gzp-microservice-business/aqsc';
const load = (kind: TicketKind, uuid: unknown) => call(detailOf(kind), { flag: 2, uuid: String(uuid) });

/** An archived ticket's fields, with every step given to the demo user. */
function wholeTicket(name: keyof typeof workTickets): TicketRecord {
  const { record } = workTickets[name].list(demo).find(filed => filed.record.status.endsWith('_gd'))!;
  const mine = Object.keys(record).filter(key => key.endsWith('r_id'));
  return {
    ...record,
    ...Object.fromEntries(mine.map(key => [key, 'demo'])),
    fp_time: record.jhgz_kssj,
    uuid: undefined,
    status: undefined,
  };
}

// prettier-ignore
const spelled = [
  ['变电一种', '/bdyzgzp/queryAqscBdyzgzpData', '/bdyzgzp/initAqscBdyzgzpDetail', '/bdyzgzp/downloadAqscBdyzgzpPdf', 'bdyzgzp', 'np qf js xk zj'],
  ['变电二种', '/bdezgzp/queryAqscBdezgzpData', '/bdezgzp/initAqscBdezgzpDetail', '/bdezgzp/downloadAqscBdezgzpPdf', 'bdezgzp', 'qf np xk zj'],
  ['线路一种', '/xlyzgzp/queryAqscXlyzgzpData', '/xlyzgzp/initAqscXlyzgzpDetail', '/xlyzgzp/downloadAqscXlyzgzpPdf', 'xlyzgzp', 'np qf xk xlxk zj'],
  ['线路二种', '/xlezgzp/queryAqscXlezgzpData', '/xlezgzp/initAqscXlezgzpDetail', '/xlezgzp/downloadAqscXlezgzpPdf', 'xlezgzp', 'qf zj np'],
  ['一级动火', '/QVZ/aqscDhyz/queryAqscDhyzgzpInfo', '/QVZ/aqscDhyz/queryAqscDhyzDetail', '/dhgzp/downloadAqscDhyzgzpPdf', 'dhyzgzp', 'qf xk zj'],
  ['二级动火', '/QVZ/aqscDhez/queryAqscDhezgzpInfo', '/QVZ/aqscDhez/queryAqscDhezDetail', '/dhgzp/downloadAqscDhezgzpPdf', 'dhezgzp', 'qf xk zj'],
  ['派工单', '/QVZ/aqscPgd/queryAqscPgdgzpInfo', '/QVZ/aqscPgd/queryAqscPgdDetail', '/dhgzp/downloadAqscPgdgzpPdf', 'pgdgzp', 'qf zj'],
  ['电力事故抢修', '/dlxlsgyjqxd/queryAqscDlxlsgyjqxdData', '/dlxlsgyjqxd/initAqscDlxlsgyjqxdDetail', '/dlxlsgyjqxd/downloadAqscDlxlsgyjqxdPdf', 'dlxlsgyjqxd', 'xk zj'],
] as const;

const drafted = [
  ['stationFirst', 'bdyzgzp', 'saveInNp sendInNp sendInQf sendInJs sendInXk sendInZj'],
  ['stationSecond', 'bdezgzp', 'saveInNp sendInNp sendInQf sendInXk sendInZj'],
  ['circuitFirst', 'xlyzgzp', 'saveInNp saveAqcsData sendInNp sendInQf sendInXk sendInXlxk sendInZj'],
  ['circuitSecond', 'xlezgzp', 'saveInNp sendInNp sendInQf sendInZj'],
] as const;

test('no kind is left out here', () => {
  expect(spelled.map(([name]) => name).sort()).toEqual(workKinds.map(({ kind }) => kind).sort());
  expect(drafted.map(([name]) => name).sort()).toEqual(Object.keys(workTickets).sort());
});

test.each(spelled)('%s is listed at %s', async (name, list, detail, pdf, word, all) => {
  const kind = workKinds.find(one => one.kind === name)!;
  const whole = (path: string) => (path.startsWith('/QVZ') ? '/rest-service' : SERVICE) + path;
  expect(pathsOf(kind)).toMatchObject({ list: whole(list), detail: whole(detail), pdf: whole(pdf) });
  expect(getStatusList(kind)[0]).toEqual({ name: '全部', id: all.replace(/\w+/g, `aqsc_${word}_$&`).replaceAll(' ', ',') });
  await expect(call(listOf(kind), { start: 0, limit: 20 })).resolves.toBeInstanceOf(Array);
});

test.each(drafted)('%s goes from its draft to the archive, and onto paper', async (name, word, methods) => {
  const { kind, code: flowCode } = workTickets[name];
  const typed = { gzbry_name: '甲&乙+丙 5%\n丁', attachUrl: ['https://example.com/a.jpg'] };
  const record = await writeTicket(kind, 'np', 'save', { ...wholeTicket(name), ...typed });
  for (const code of Object.keys(kind.steps)) {
    expect(await load(kind, record.uuid)).toMatchObject({ status: `aqsc_${word}_${code}`, task_no: record.task_no });
    expect(tasksOf(demo, [flowCode]).some(({ businessKey }) => businessKey === record.uuid)).toBe(code !== 'np');
    await writeTicket(kind, code, 'send', record);
  }

  const writes = backEnd.sent.filter(({ line }) => !line.includes('Detail'));
  expect(writes.map(({ line }) => line)).toEqual(methods.split(' ').map(method => `POST /bsgw${SERVICE}/${word}/${method}`));
  for (const { line, body } of writes) expect(String(body).endsWith('&isSaveAttachment=1')).toBe(!/Np|Aqcs/.test(line));
  expect(await load(kind, record.uuid)).toMatchObject({ ...typed, status: `aqsc_${word}_gd` });
  expect(mailboxOf('demo')[0]).toMatchObject({ moduleType: 'aqsc_gzp', messageContent: expect.stringContaining(String(record.task_no)) });
  const { blocks } = ticketPdf(workTickets[name], workTickets[name].get(String(record.uuid), demo).record);
  expect(blocks.flatMap(block => ('fields' in block ? block.fields : []))).toEqual(
    expect.arrayContaining([
      ['工作班人员（不包括负责人）', typed.gzbry_name],
      ['签发结果', '合格'],
    ]),
  );
});

test("a write is refused at another step, without a required field and out of one's turn; a no sends the ticket back", async () => {
  const { kind } = workTickets.circuitSecond;
  const record = await writeTicket(kind, 'np', 'save', wholeTicket('circuitSecond'));
  await expect(writeTicket(kind, 'qf', 'save', record)).rejects.toThrow('保存失败');
  await writeTicket(kind, 'np', 'send', record);
  await expect(writeTicket(kind, 'qf', 'send', { ...record, qf_time: '' })).rejects.toThrow('保存失败');

  backEnd.signIn('demomfa');
  await expect(writeTicket(kind, 'qf', 'send', record)).rejects.toThrow('保存失败');
  const addTask = writeOf(kind, `${SERVICE}/xlezgzp/saveAqscXlezgzpGzrw`);
  await expect(call(addTask, { base_uuid: record.uuid, gznr: '砍树' })).rejects.toThrow('保存失败');

  backEnd.signIn();
  await writeTicket(kind, 'qf', 'send', { ...record, qf_result: '0', dev_name: '签发时不能改' });
  expect(await load(kind, record.uuid)).toMatchObject({ status: 'aqsc_xlezgzp_np', dev_name: record.dev_name, attachUrl: [] });
  expect(mailboxOf('demo')[0]?.messageContent).toMatch(new RegExp(`${String(record.task_no)}.*拟票`));

  await writeTicket(kind, 'np', 'send', record);
  const again = await load(kind, record.uuid);
  expect([again.qf_result, again.qf_time, again.qfr_id]).toEqual([undefined, undefined, undefined]);
  expect(again).toMatchObject({ status: 'aqsc_xlezgzp_qf', jhgz_kssj: record.jhgz_kssj, tjxkr_id: 'demo' });
});

test('each demo ticket that waits for somebody has its message, in the order of time', () => {
  deliverMessages();
  const messages = mailboxOf('demo');
  const told = messages
    .filter(({ moduleType }) => ['aqsc_gzp', 'aqsc_czp'].includes(moduleType))
    .map(({ messageContent }) => /[A-Z]{3,}\d+/.exec(messageContent)?.[0]);
  const waiting = tasksOf(
    demo,
    Object.values({ ...workTickets, ...operationTickets }).map(({ code }) => code),
  ).map(({ taskNo }) => taskNo);
  expect(waiting.length).toBeGreaterThan(10);
  expect(new Set(told)).toEqual(new Set(waiting));
  const times = messages.map(({ createTime }) => createTime);
  expect(times).toEqual(times.toSorted().reverse());
});

test('lists are narrowed by status, unit and period, and a reply without an id is no ticket', async () => {
  const { kind } = workTickets.stationFirst;
  const list = (filter: object) => call(listOf(kind), { start: 0, limit: 100, status: 'aqsc_bdyzgzp_gd', ...filter });
  const all = await list({ org_no: '' });
  const { org_name, jhgz_kssj, uuid } = all[0]!;
  const { org_no } = await load(kind, uuid);
  expect(new Set(all.map(row => String(row.jhgz_kssj).slice(0, 7))).size).toBe(4);
  expect(await list({ org_no })).toEqual(all.filter(row => row.org_name === org_name));
  expect(await list({ jhgz_kssj, jhgz_jssj: jhgz_kssj })).toEqual([all[0]]);
  await expect(load(kind, 'bdyz-999')).rejects.toThrow();
});

test.each([
  ['stationFirst', '拟票时间'],
  ['circuitSecond', '线路或设备名称'],
] as const)('the paper of %s has %s, which only its draft shows', (name, caption) => {
  const { record } = workTickets[name].list(demo)[0]!;
  expect(JSON.stringify(ticketPdf(workTickets[name], record).blocks).split(`"${caption}"`)).toHaveLength(2);
});
