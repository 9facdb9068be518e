/*
 * Serves the shift logs: list, detail or blank form, save, delete and PDF. Reading goes through
 * `logsOf`, which limits a user to the units under the one that serves theirs, while changing a
 * log also needs `ownLog`, which refuses anyone but its writer. The logs are held in the
 * `workLogs` map under their uuid.
 */
import { orderBy, pick } from 'es-toolkit';

import { refuse, type Handler } from '../answer';
import { entity, found, list, micro, simple } from '../micro';
import { orgsUnder, servingOrgOf, type User } from '../world/organisations';
import { pdfReply } from '../world/pdf';
import { blankLog, logSections, workLogs, writtenFields, type WorkLog } from '../world/workLogs';

const serve = (method: string, handler: Handler) => micro.post(`ptm-microservice-business/ptm/workLog/${method}`, handler);

/**
 * The units are counted from the serving unit, not from the user's own, so colleagues served by
 * the same one see the same logs.
 */
function logsOf(user: User) {
  const units = new Set(orgsUnder(servingOrgOf(user.orgNo)).map(({ orgNo }) => orgNo));
  return [...workLogs().values()].filter(({ orgNo }) => units.has(orgNo));
}

const findLog = (user: User, uuid: string) => logsOf(user).find(log => log.uuid === uuid);
const ownLog = (user: User, log: WorkLog) => (log.tbrId === user.userNo ? log : refuse('只能修改本人填报的日志'));

// prettier-ignore
const basics = {
  orgName: '电网单位', ywb: '运维班', tbrName: '填报人', tbTime: '填报时间', rq: '日期', xq: '星期', twJssj: '接班终了时间', pwJssj: '交班终了时间',
  pwr: '交班人', twr: '接班人', tq: '天气', yfbh: '运方变化',
};

export default () => {
  serve('queryWorkLogList', ({ user, args: { orgNo }, text, number, paged }) => {
    const logs = logsOf(user).filter(log => log.rq.startsWith(text('tjny')) && (!orgNo || log.orgNo === orgNo));
    // Newest first, by date and then by the time of writing. `xh` runs on across pages: with a
    // `start` of 20 the first row is number 21.
    const summaries = found(paged(orderBy(logs, ['rq', 'tbTime'], ['desc']))).map((log, at) => ({
      ...pick(log, ['uuid', 'orgName', 'rq', 'tbrName', 'tbTime']),
      xh: number('start') + at + 1,
      optFlag: log.tbrId === user.userNo,
    }));
    return list(summaries);
  });

  serve('initPtmWorkLogDetail', ({ user, text, number }) =>
    entity(number('flag') ? findLog(user, text('uuid')) : blankLog(user, servingOrgOf(user.orgNo))),
  );

  serve('saveWorkLog', ({ user, text, args }) => {
    const uuid = text('uuid');
    // An unknown uuid makes a new log under the id that the app chose. It goes through `ownLog` as
    // well, so `blankLog` has to name this user as the writer.
    const log = ownLog(user, workLogs().get(uuid) ?? { ...blankLog(user, servingOrgOf(user.orgNo)), uuid, tbTime: text('tbTime') });
    // Every written field is replaced, and one that the request leaves out becomes empty. The
    // remaining fields keep what the log held.
    workLogs().set(uuid, { ...log, ...Object.fromEntries(writtenFields.map(name => [name, String(args[name] ?? '')])), rq: text('rq') });
    return simple('保存成功');
  });

  serve('deleteWorkLog', ({ user, text }) => {
    // The log must be visible before its writer is checked, so one from another unit is reported
    // as missing.
    workLogs().delete(ownLog(user, findLog(user, text('uuids')) ?? refuse('日志不存在')).uuid);
    return simple('删除成功');
  });

  serve('downloadWorkLogPdf', ({ user, text }) => {
    const log = findLog(user, text('uuid')) ?? refuse('日志不存在', 40400, 404);
    // Sections are numbered from 1 in the order of `logSections`, so reordering that object
    // renumbers the printed log.
    const records = Object.entries(logSections).map(([name, title], at) => [`${at + 1}、${title}`, log[name]] as const);
    const fields = Object.entries(basics).map(([name, label]) => [label, log[name]] as const);
    const blocks = [{ heading: '基本信息' }, { fields }, { heading: '运行记事' }, { fields: records, perLine: 1 }];
    return pdfReply({ title: '工作日志', blocks }, `log-${log.rq}`);
  });
};
