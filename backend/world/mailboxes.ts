import { formatTime, wallClock } from './clock';
import { demoTable } from './demoTable';
import { places } from './names';
import { users } from './organisations';
import { seeded } from './seeded';

interface Message {
  uuid: string;
  moduleType: string;
  messageContent: string;
  createTime: string;
}

/** What each kind of message says; a place, a person and a number are filled in. */
const texts: readonly [kind: string, text: string][] = [
  ['patral', '您有新的巡视任务：<place>配电房月度巡视，请按时完成并上传照片。'],
  ['flaw', '<place>2# 变压器缺陷“高压侧套管渗油”已由<person>上报，等待您审核。'],
  ['repair', '抢修工单 QX<number> 已派给您，地点：<place>一号配电房，故障现象：进线柜跳闸。'],
  ['quick', '<place>客户<person>提交了一键报修：三楼办公区停电。'],
  ['aqsc_flaw', '安全缺陷“电缆沟盖板破损”已处理完成，请验收。<place>。'],
  ['ptmpatrol', '<place>开关站特巡任务已逾期 1 天，请尽快处理。'],
  ['pdm_daily_report', '<place>昨日运行日报已生成：最大负荷 <load> kW，设备运行正常。'],
  ['pdm_month_report', '<place>上月运行月报已生成，请查阅。'],
  ['aqsc_tb', '请在本周五前填报<place>安全生产月度检查表。'],
];

const COUNT = 66;

/** By user number. Everybody finds messages from the last weeks. */
const mailboxes = demoTable(() => new Map<string, Message[]>());

export function mailboxOf(userNo: string): Message[] {
  const known = mailboxes().get(userNo);
  if (known) return known;
  const chance = seeded(66 + userNo.length);
  const names = [...users.values()].map(({ userName }) => userName);
  let time = wallClock().subtract(8, 'minute');
  const made = Array.from({ length: COUNT }, (_, at): Message => {
    const [moduleType, text] = texts[at] ?? chance.pick(texts);
    time = time.subtract(chance.between(at && 20, at && 900), 'minute');
    const messageContent = text
      .replace('<place>', chance.pick(places))
      .replace('<person>', chance.pick(names))
      .replace('<number>', `${time.format('YYYYMMDD')}${chance.between(10, 99)}`)
      .replace('<load>', `${chance.between(420, 1860)}`);
    return { uuid: `${userNo}-message-${at}`, moduleType, messageContent, createTime: time.format('YYYY-MM-DD HH:mm') };
  });
  mailboxes().set(userNo, made);
  return made;
}

const posted = demoTable(() => ({ count: 0 }));

export function leaveMessage(userNo: string, moduleType: string, messageContent: string, at = Date.now()): void {
  const uuid = `message-${++posted().count}`;
  const createTime = formatTime(at, 'YYYY-MM-DD HH:mm');
  const mailbox = mailboxOf(userNo);
  mailbox.splice(mailbox.filter(other => other.createTime > createTime).length, 0, { uuid, moduleType, messageContent, createTime });
}

export function deleteMessages(userNo: string, uuids: readonly string[]): void {
  const kept = mailboxOf(userNo).filter(({ uuid }) => !uuids.includes(uuid));
  mailboxes().set(userNo, kept);
}
