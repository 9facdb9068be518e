import { groupBy, sortBy } from 'es-toolkit';

import { DAY, startOfDay, timeOf, wallClock } from '../clock';
import { orgs } from '../organisations';
import { seeded } from '../seeded';
import { testedDevices } from './testers';
import { trials } from './trials';

// `ago` is how many days back the last test before the demo's reports lies. A transformer waits for an outage, so it runs later.
const kinds = [
  { className: 'PowerTransformer', sylx: 'byqsy', sylxmc: '变压器试验', ago: [90, 410] },
  { className: 'Breaker', sylx: 'jysy', sylxmc: '绝缘试验', ago: [30, 372] },
] as const;

/** A device is due a year after it last passed a test. The most urgent come first. */
export function testPeriodsUnder(orgNo: string) {
  const today = startOfDay();
  const passed = trials().flatMap(({ report }) => (report.trialConclusion === '1' ? report : []));
  const passedBy = groupBy(passed, ({ assetId }) => String(assetId));
  const periods = kinds.flatMap(({ className, ago: [least, most], ...kind }) =>
    testedDevices(className, orgNo).map(({ id, name, orgNo: owner }) => {
      const tests = (passedBy[id] ?? []).map(({ trialDate }) => timeOf(String(trialDate))).filter(Number.isFinite);
      const last = wallClock(Math.max(today - seeded(id).between(least, most) * DAY, ...tests));
      const next = last.add(1, 'year');
      return {
        ...kind,
        sbid: String(id),
        sbmc: name,
        facmc: orgs.get(owner)?.orgName,
        lastdate: last.format('YYYY-MM-DD'),
        nextdate: next.format('YYYY-MM-DD'),
        days: Math.round((timeOf(next) - today) / DAY),
      };
    }),
  );
  return sortBy(periods, ['days']);
}
