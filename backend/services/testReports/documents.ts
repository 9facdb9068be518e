import { range } from 'es-toolkit';

import { pdfReply, type PdfBlock } from '../../world/pdf';
import { statusNames, translate, type Report, type SubReport } from '../../world/testReports/reports';
import { schemeOf, testTypes } from '../../world/testReports/schemes';

export const typeNameOf = ({ sylx }: SubReport) => testTypes.find(({ id }) => id === sylx)?.name ?? '';

function readingsOf({ sylx, values }: SubReport): PdfBlock[] {
  return schemeOf(sylx).flatMap(({ name, children, demoUnits }): PdfBlock[] => {
    const textOf = (model: (typeof children)[number]['models'][number]) => translate(model, values.get(model.uuid) ?? '');
    const labelOf = ({ tagmc, unit }: { tagmc: string; unit?: string }) => (unit ? `${tagmc}（${unit}）` : tagmc);
    if (!demoUnits) {
      return children.flatMap(group => [
        { heading: group.name },
        { fields: group.models.map(model => [labelOf(model), textOf(model)] as const) },
      ]);
    }
    const models = children.flatMap(group => group.models);
    const parts = models.map(model => textOf(model).split(','));
    return range(Math.max(...parts.map(({ length }) => length))).flatMap(unit => [
      { heading: `${name}（第${unit + 1}组）` },
      { fields: models.map((model, at) => [labelOf(model), parts[at]?.[unit]] as const) },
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
  const parts = children.flatMap((child, at) => [{ heading: `${at + 1}. ${typeNameOf(child)}报告（${child.bh}）` }, ...readingsOf(child)]);
  return pdfReply({ title: '试验报告', subtitle: `编号：${bh}`, blocks: [head, ...parts] }, bh);
}
