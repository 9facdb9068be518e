/*
 * Lays out test reports as PDF replies, either one sub-report alone or a whole report with all its
 * sub-reports. Both take their readings from `readingsOf`, which follows the scheme of the
 * sub-report's type and looks up each value by the uuid of its model.
 */
import { range } from 'es-toolkit';

import { pdfReply, type PdfBlock } from '../../world/pdf';
import { statusNames, translate, type Report, type SubReport } from '../../world/testReports/reports';
import { schemeOf, testTypes } from '../../world/testReports/schemes';
import type { Model } from '../../world/testReports/schemeWords';

export const typeNameOf = ({ sylx }: SubReport) => testTypes.find(({ id }) => id === sylx)?.name ?? '';

/**
 * The unit is added only to a text that isn't empty, so a missing reading doesn't show as a bare
 * unit.
 */
const fieldOf = ({ tagmc, unit }: Model, text?: string) => [tagmc, text && unit ? `${text} ${unit}` : text] as const;

function readingsOf({ sylx, values }: SubReport): PdfBlock[] {
  return schemeOf(sylx).flatMap(({ name, children, demoUnits }): PdfBlock[] => {
    const textOf = (model: Model & { uuid: string }) => translate(model, values.get(model.uuid) ?? '');
    if (!demoUnits) {
      return children.flatMap(group => [{ heading: group.name }, { fields: group.models.map(model => fieldOf(model, textOf(model))) }]);
    }
    // Sections with `demoUnits` hold the readings of several units in one comma-separated text per
    // model. The longest text sets the number of groups: "1,2,3" beside "4,5" gives three, and the
    // second model has no value in the third.
    const models = children.flatMap(group => group.models);
    const parts = models.map(model => textOf(model).split(','));
    return range(Math.max(...parts.map(({ length }) => length))).flatMap(unit => [
      { heading: `${name}（第${unit + 1}组）` },
      { fields: models.map((model, at) => fieldOf(model, parts[at]?.[unit])) },
    ]);
  });
}

export const subReportDocument = ({ fields }: Report, child: SubReport) =>
  pdfReply({ title: `${typeNameOf(child)}报告`, subtitle: `${fields.khmc}　编号：${child.bh}`, blocks: readingsOf(child) }, child.bh);

export function reportDocument({ bh, status, fields, review, children }: Report) {
  // prettier-ignore
  const head: PdfBlock = { fields: [
    ['用电单位', fields.khmc], ['试验项目', fields.symc], ['试验日期', fields.syrq], ['状态', statusNames[status]],
    ['录入人员', fields.username], ['录入日期', fields.istrq], ['审核人', review?.shr], ['审核意见', review?.shyj],
  ] };
  // Each sub-report opens with its own numbered heading, counted from 1 in the order of
  // `children`.
  const parts = children.flatMap((child, at) => [{ heading: `${at + 1}. ${typeNameOf(child)}报告（${child.bh}）` }, ...readingsOf(child)]);
  return pdfReply({ title: '试验报告', subtitle: `编号：${bh}`, blocks: [head, ...parts] }, bh);
}
