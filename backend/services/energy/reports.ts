/*
 * Lists the finished year and month reports of an energy unit and serves them as HTML pages.
 * Listing derives a key from the report's id and stores the report under it in the table `issued`;
 * the page route looks up that key alone. A page therefore answers 404 until a list call has
 * handed out its address.
 */
import { orderBy } from 'es-toolkit';
import type { Hono } from 'hono';
import { createHmac, randomBytes } from 'node:crypto';

import type { Call } from '../../answer';
import { FIRST_DAY, formatTime } from '../../world/clock';
import { demoTable } from '../../world/demoTable';
import type { EnergyUnit } from '../../world/energyUnits';
import { slicesOf } from '../../world/periods';
import { askedUnit } from './asked';
import { enBuild } from './families';
import { reportPage, type Report } from './reportPage';

const PAGES = '/web/energyReports';
const titles = { year: 'YYYY年度能耗年报', month: 'YYYY年M月能耗月报' };

/** A browser opens a report without a login, so its address holds a key that only the list gives out. */
const issued = demoTable(() => ({ secret: randomBytes(32), reports: new Map<string, Report>() }));

/** One for each month and year that has ended, the newest first. */
function reportsOf(unit: EnergyUnit): Report[] {
  const now = Date.now();
  // A period's `to` is the start of the next, so `to - 1` falls on its last day: June 2026 ends
  // its cycle with 2026-06-30.
  const reports = (['year', 'month'] as const).flatMap(grain =>
    slicesOf({ from: FIRST_DAY, to: now }, grain)
      .filter(({ to }) => to <= now)
      .map(period => ({
        unit,
        period,
        name: unit.name + formatTime(period.from, titles[grain]),
        cycle: [period.from, period.to - 1].map(time => formatTime(time, 'YYYY-MM-DD')).join(' 至 '),
      })),
  );
  // A year ends at the same moment as its December. The sort is stable, so the year stays ahead.
  return orderBy(reports, [({ period }) => period.to], ['desc']);
}

function list(call: Call) {
  const { secret, reports } = issued();
  const page = call.paged(reportsOf(askedUnit(call, 'dwbm')), 20);
  const result = page.map(report => {
    const reportId = `${report.unit.id}-${report.period.label}`;
    // The same id gives the same key while the secret lasts, so listing again overwrites an entry
    // instead of adding one.
    const key = createHmac('sha256', secret).update(reportId).digest('base64url');
    reports.set(key, report);
    return { reportId, reportName: report.name, timeCycle: report.cycle, url: new URL(`${PAGES}/${key}`, call.c.req.url).href };
  });
  return { result };
}

export default (app: Hono) => {
  enBuild('report', list);
  app.get(`${PAGES}/:key`, c => {
    const report = issued().reports.get(c.req.param('key'));
    return c.html(reportPage(report), report ? 200 : 404);
  });
};
