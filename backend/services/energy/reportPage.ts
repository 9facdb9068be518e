/*
 * Renders an energy report as a complete HTML page, with its styles inline. Tables show the use
 * and cost of each kind of energy, then how the electricity splits by item, building and
 * department. All figures are read anew from the usage data when the page is rendered. Without a
 * report the page carries a general title and a notice in place of the tables.
 */
import { html } from 'hono/html';

import { usageOf } from '../../world/energy';
import { POWER } from '../../world/energyKinds';
import type { EnergyUnit, Thing } from '../../world/energyUnits';
import type { Slice } from '../../world/periods';

export interface Report {
  name: string;
  /** The days that it covers. */
  cycle: string;
  /**
   * Its kinds, items, parts and departments decide the rows of the tables.
   */
  unit: EnergyUnit;
  period: Slice;
}

/**
 * Groups thousands and keeps two decimals, so 1234.5 reads 1,234.50.
 */
const figure = (value: number) => value.toLocaleString('zh-CN', { minimumFractionDigits: 2, maximumFractionDigits: 2 });

/**
 * Serves heads and rows alike, so the style rule for `td` covers both. The `html` tag escapes each
 * text.
 */
const cells = (texts: string[]) => texts.map(text => html`<td>${text}</td>`);

// prettier-ignore
const table = (title: string, heads: string[], rows: string[][]) => html`
  <h2>${title}</h2>
  <table><thead><tr>${cells(heads)}</tr></thead>${rows.map(row => html`<tr>${cells(row)}</tr>`)}</table>`;

function figuresOf({ name, cycle, unit, period }: Report) {
  // The unit's whole electricity is the base for every split, so a table's shares add up to 100%
  // only if its parts cover the unit.
  const whole = usageOf(unit, POWER, period).total;
  const split = (by: string, parts: readonly Thing[]) => {
    const rows = parts.map(part => {
      const { total, cost } = usageOf(part, POWER, period);
      // 250 of 1000 gives 25.0%; with no use at all "--" avoids dividing by 0.
      return [part.name, figure(total), figure(cost), whole ? `${((total / whole) * 100).toFixed(1)}%` : '--'];
    });
    return table(`${by}用电`, [by, '电量（kWh）', '电费（元）', '占比'], rows);
  };
  // Each kind carries its own unit of measure in the first column, as the amounts can't be added
  // up.
  const kinds = unit.kinds.map(kind => {
    const { total, cost } = usageOf(unit, kind, period);
    return [`${kind.name}（${kind.unit}）`, figure(total), figure(cost)];
  });
  return html`<h1>${name}</h1>
    <p>${cycle}</p>
    ${table('能源总览', ['能源', '用量', '费用（元）'], kinds)} ${split('分项', unit.items)} ${split('楼宇', unit.parts)}
    ${split('部门', unit.departments)}`;
}

// prettier-ignore
export const reportPage = (report: Report | undefined) => html`<!doctype html>
  <html lang="zh-CN">
    <meta charset="utf-8" />
    <meta name="viewport" content="width=device-width, initial-scale=1" />
    <title>${report?.name ?? '能耗报表'}</title>
    <style>
      body { max-width: 720px; margin: auto; padding: 16px; font: 14px/1.5 sans-serif; color: #4a4a4a; }
      h1, p { margin: 4px 0; text-align: center; }
      h1 { font-size: 18px; }
      h2 { margin: 20px 0 8px; font-size: 15px; color: #027bde; }
      table { width: 100%; border-collapse: collapse; font-size: 13px; }
      thead { background: #f1f1f1; }
      td { padding: 6px; border: 1px solid #ddd; }
      td + td { text-align: right; }
    </style>
    ${report ? figuresOf(report) : html`<p>报表不存在或链接已失效，请回到应用中重新打开</p>`}
  </html>`;
