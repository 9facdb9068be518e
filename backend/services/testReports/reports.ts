/*
 * Serves test reports and their sub-reports: search, save, submit, review, delete, download and
 * the upload of attachments. A report has status '0' while it can be edited, '1' under review and
 * '2' once passed; a failed review takes it back to '0'. Requests find their report through
 * `reportsOf`, which holds only what the user may see, and changes to content go through
 * `changeable`. Sub-reports have no status of their own and follow that of their report.
 * Attachments are uploaded first, and a sub-report then refers to them by id.
 */
import { attempt, omit, orderBy, remove } from 'es-toolkit';
import type { Hono } from 'hono';
import { randomUUID } from 'node:crypto';
import { z } from 'zod';

import { refuse, type Call, type Handler } from '../../answer';
import { entity, list, micro, simple } from '../../micro';
import { uploadReply } from '../../uploadReply';
import { deviceUnder } from '../../world/equipment';
import type { User } from '../../world/organisations';
import { addReport, addSubReport, reports, statusNames, translate, uploads, type Report } from '../../world/testReports/reports';
import { recordsOf, schemeOf, testTypes } from '../../world/testReports/schemes';
import { seenBy } from '../../world/testReports/testers';
import { reportDocument, subReportDocument, typeNameOf } from './documents';

const SERVICE = 'tqfcommon-microservice-business';
const FILES = '/upload/sybg';

const serve = (operation: string, handler: Handler) => micro.post(`${SERVICE}/sybg/${operation}`, handler);

const reportsOf = (user: User) => [...reports().values()].filter(seenBy(user));
const missing = () => refuse('试验报告不存在');

/**
 * A report that the user may not see is refused in the same words as one that doesn't exist.
 */
const askedReport = ({ user, text }: Call, name = 'uuid') => reportsOf(user).find(({ uuid }) => uuid === text(name)) ?? missing();

/**
 * Returns the report along with the sub-report, as callers need its status before a change and its
 * fields for the document.
 */
function askedSubReport({ user, text }: Call) {
  const all = reportsOf(user).flatMap(report => report.children.map(child => ({ report, child })));
  return all.find(({ child }) => child.uuid === text('uuid')) ?? missing();
}

/**
 * Returns the report itself, so that callers can check and change it in one expression.
 */
const changeable = (report: Report) => (report.status === '0' ? report : refuse(`报告${statusNames[report.status]}，不能再修改`));

/** Whoever opens a report under review would be its reviewer. */
const told = ({ uuid, bh, status, fields, review }: Report, reader: User) => ({
  uuid,
  bh,
  ...fields,
  status,
  statusmc: statusNames[status],
  ...(status === '1' ? { shr: reader.userName } : review),
});

const attachmentOf = (id: string) => ({ id, url: `${FILES}/${id}`, name: uploads().get(id)?.name });

const filled = z.string().min(1);
const optional = z.string().default('');
const Values = z.array(z.object({ modelid: z.string(), value: z.string().nullish() }));

function serveReports() {
  serve('querySybgBaseInfo', ({ user, read }) => {
    const { syrq: first, syrqend: last } = read({ syrq: optional, syrqend: optional });
    // Dates are compared as text, which needs one layout with the year first. An empty first date
    // lets every report pass, and an empty last one sets no end.
    const found = reportsOf(user).filter(({ fields: { syrq } }) => syrq >= first && (!last || syrq <= last));
    // Reversing first puts later entries ahead of earlier ones on the same date, since the sort is
    // stable. The filter has made a new array, so the stored order isn't touched.
    return list(orderBy(found.reverse(), [({ fields }) => fields.syrq], ['desc']).map(report => told(report, user)));
  });

  serve('saveSybgBaseInfo', call => {
    const fields = call.read({
      khid: filled,
      khmc: optional,
      symc: filled,
      syrq: filled,
      username: optional,
      userno: filled,
      istrq: filled,
    });
    // `khid` is the id of a device, and the organisation of that device becomes the owner of the
    // report, whatever the user's own is.
    const { orgNo } = deviceUnder(call.user.orgNo, Number(fields.khid)) ?? refuse('用电单位不存在');
    // An existing report is changed in place, so its uuid, number, status and sub-reports stay as
    // they are.
    const report = call.args.uuid ? Object.assign(changeable(askedReport(call)), { orgNo, fields }) : addReport(orgNo, fields);
    return entity(told(report, call.user));
  });

  serve('submitSybgBaseInfo', call => {
    const report = changeable(askedReport(call));
    if (report.children.length === 0) refuse('请先添加试验子报告');
    report.status = '1';
    return simple('提交成功');
  });

  serve('verifySybgBaseInfo', call => {
    const report = askedReport(call);
    if (report.status !== '1') refuse('报告不在审核中');
    report.review = { shr: call.user.userName, ...call.read({ shjg: z.enum(['0', '1']), shyj: optional }) };
    // Result '1' passes the report. With '0' it can be edited again and keeps the review, which
    // `told` then sends along.
    report.status = report.review.shjg === '1' ? '2' : '0';
    return simple('审核完成');
  });

  serve('deleteSybgBaseInfo', call => {
    // One operation deletes both kinds, and the uuid tells which is meant. The first test looks at
    // all reports, and `askedReport` then applies what the user may see.
    if (reports().has(call.text('uuid'))) reports().delete(changeable(askedReport(call)).uuid);
    else {
      const { report, child } = askedSubReport(call);
      remove(changeable(report).children, other => other === child);
    }
    return simple('删除成功');
  });

  serve('downloadBaseSybg', call => reportDocument(askedReport(call)));
}

function serveSubReports() {
  serve('getSybgCodes', () => list(testTypes.map(({ id, name }) => ({ id, name }))));

  serve('getSybgTagmodelsInTree', ({ text }) => {
    const scheme = schemeOf(text('sylx'));
    return scheme.length > 0 ? list(scheme.map(section => omit(section, ['demoUnits']))) : refuse('该试验类型没有报告格式');
  });

  serve('querySybgChildInfoByBaseId', call => {
    const { uuid: baseid, children } = askedReport(call);
    // The raw values stay out of this list, since `getSybgTagmodelDatas` gives them; attachment
    // ids are replaced by entries with address and name.
    return list(
      children.map(child => ({
        ...omit(child, ['values', 'fjids']),
        baseid,
        sylxmc: typeNameOf(child),
        fjlist: child.fjids.map(attachmentOf),
      })),
    );
  });

  serve('getSybgTagmodelDatas', call => {
    const { sylx, values } = askedSubReport(call).child;
    const records = new Map(recordsOf(sylx).map(record => [record.uuid, record]));
    return list(
      [...values].map(([modelid, value]) => {
        const record = records.get(modelid);
        // A value whose record is no longer in the scheme is sent untranslated.
        return { modelid, value, translatevalue: record ? translate(record, value) : value };
      }),
    );
  });

  serve('saveSybgChildInfo', call => {
    const { fjids, tagmodeldatas, ...own } = call.read({
      sylx: filled,
      sborgcmc: optional,
      syrq: optional,
      syjl: optional,
      fjids: optional,
      tagmodeldatas: filled,
    });
    if (schemeOf(own.sylx).length === 0) refuse('试验类型不存在');
    // `attempt` gives a pair of error and result. Text that isn't JSON and JSON of the wrong shape
    // both leave the result null and end in the same refusal.
    const items = attempt(() => Values.parse(JSON.parse(tagmodeldatas)))[1] ?? refuse('试验数据无法读取');
    // Ids without an upload are dropped, as is the empty one that splitting an empty text gives.
    // Of two values for one model the last counts, and a null value becomes an empty text.
    const content = {
      ...own,
      fjids: fjids.split(',').filter(id => uploads().has(id)),
      values: new Map(items.map(({ modelid, value }) => [modelid, value ?? ''])),
    };
    // With a uuid the content replaces that of the sub-report in place; without one, `baseid`
    // names the report that gets a new one. Either way the report must still be editable.
    if (call.args.uuid) {
      const { report, child } = askedSubReport(call);
      changeable(report);
      Object.assign(child, content);
    } else addSubReport(changeable(askedReport(call, 'baseid')), content);
    return simple('保存成功');
  });

  serve('downloadChildSybg', call => {
    const { report, child } = askedSubReport(call);
    return subReportDocument(report, child);
  });
}

/** The reports whose sub-reports follow a scheme. */
export default (app: Hono) => {
  serveReports();
  serveSubReports();

  micro.post(`${SERVICE}/common/uploadfile`, ({ args: { file } }) => {
    if (!(file instanceof File)) return refuse('缺少附件');
    const id = randomUUID();
    uploads().set(id, { name: file.name, type: file.type, content: () => file });
    return entity(attachmentOf(id));
  });

  // Picture views send no sign-in along: the id of an uploaded file can't be guessed.
  app.get(`/web${FILES}/:id`, c => {
    // An unknown id gets a plain 404 here, as this route is set on the app itself and not through
    // `micro`.
    const upload = uploads().get(c.req.param('id'));
    return upload ? uploadReply(upload) : c.notFound();
  });
};
