/*
 * Lists, shows and saves trial reports on fixed forms, with one pair of operations for each key of
 * `trialTypes`, and lists the test periods of devices by how near they are. Trials and periods
 * alike are limited by `seenBy`.
 */
import { omitBy, pick } from 'es-toolkit';
import { z } from 'zod';

import { refuse, type Call, type Handler } from '../../answer';
import { rest } from '../../rest';
import { withStatus } from '../../withStatus';
import { testPeriodsUnder } from '../../world/testReports/periods';
import { seenBy } from '../../world/testReports/testers';
import { trialTypes } from '../../world/testReports/trialReadings';
import { fileTrial, trials } from '../../world/testReports/trials';

const listed = ['uuid', 'trialType', 'trialNo', 'trialConclusion', 'trialName', 'trialDate', 'address'];

const trialsOf = ({ user }: Call) => trials().filter(seenBy(user));

/**
 * The type must match as well as the uuid, so a report can't be opened through the operation of
 * another form.
 */
const askedTrial = (call: Call, trialType: string, uuid: unknown) =>
  trialsOf(call).find(({ report }) => report.uuid === uuid && report.trialType === trialType) ?? refuse('试验报告不存在');

const serve = (method: string, handler: Handler) => rest.post(`rest-service/QVZ/trial/${method}`, withStatus(handler));

const SOON = 30;
/**
 * With 30 as the bound, 0 and 29 days count as soon, 30 doesn't, and -1 is overdue. A `type` that
 * isn't here lets all periods through.
 */
const urgencies = new Map<unknown, (days: number) => boolean>([
  ['jjdq', days => days >= 0 && days < SOON],
  ['ydq', days => days < 0],
]);

/** The reports on fixed forms, and the days on which the devices are due. */
export default () => {
  serve('queryTrialInfo', call => {
    const page = call.paged(trialsOf(call), 20);
    return page.map(({ report }) => pick(report, listed));
  });

  for (const trialType of Object.keys(trialTypes)) {
    serve(`queryTrial${trialType}`, call => askedTrial(call, trialType, call.text('uuid')).report);

    serve(`saveTrial${trialType}`, call => {
      const { bean } = call.read({ bean: z.record(z.string(), z.unknown()) });
      if (!bean.trialName || !bean.assetId) refuse('试验名称和设备不能为空');
      // Keys that end in `Node` aren't stored. `trialType` is set after the spread, so the
      // operation's type wins over one in the body.
      const fields = omitBy(bean, (_, name) => name.endsWith('Node'));
      fileTrial({ ...fields, trialType }, call.user.orgNo, bean.uuid ? askedTrial(call, trialType, bean.uuid) : undefined);
    });
  }

  rest.on('rest-service/newenergy/energyexfunction', {
    listSyzqData({ user, args }) {
      const orgNo = String(args.sscq ?? user.orgNo);
      // An organisation outside the user's view gives an empty list, not a refusal.
      const periods = seenBy(user)({ orgNo }) ? testPeriodsUnder(orgNo) : [];
      return { sydatas: periods.filter(({ days }) => urgencies.get(args.type)?.(days) ?? true) };
    },
  });
};
