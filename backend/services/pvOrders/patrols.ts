/*
 * Serves the patrol orders of solar stations. The page and the store use different names for some
 * fields: `patrolIn` translates what comes in, and `replyOf` turns the status back into a number
 * and its name. Findings, one for each item checked, travel in with the order but are fetched by a
 * separate call.
 */
import { omit } from 'es-toolkit';
import { z } from 'zod';

import type { Call } from '../../answer';
import { list, micro, page, simple } from '../../micro';
import { pvPatrols, type Patrol } from '../../world/flows/pvOrders';
import { patrolCatalogue } from '../../world/pvOrders/patrolCatalogue';
import type { Stamp } from '../../world/workflows';
import { askedStation, deleteOrder, ordersAt } from './asked';

const AT = 'pvm-microservice-business/pv/v2/tour';
const ABNORMAL = '1';

/**
 * The place in this list is the status itself, so "待处理" is status "1"; reordering would shift
 * names and counts.
 */
const statusNames = ['编制', '待处理', '待验收', '归档', '完结'];

/** The items have a call of their own. */
const replyOf = ({ status, statusName, devErrors: _items, ...patrol }: Patrol & Stamp) => ({
  ...patrol,
  zt: Number(status),
  ztName: statusName,
});

const text = z.string().nullish();
const Findings = z.array(z.object({ code: z.string(), itemStatus: text, remark: text, errorpicurls: z.array(z.string()).nullish() }));

function patrolIn(call: Call) {
  // Only these four fields are checked here. The others pass through as sent, apart from the
  // station, which is looked up and overrides what the page says.
  const { zt, lxr, lxdh, devErrors } = call.read({ zt: z.number(), lxr: text, lxdh: text, devErrors: Findings.nullish() });
  return {
    ...omit(call.args, ['zt', 'ztName', 'lxr', 'lxdh']),
    ...askedStation(call, call.args.factoryId),
    status: String(zt),
    contactname: lxr,
    telephone: lxdh,
    devErrors: devErrors ?? [],
  };
}

export default () => {
  micro.post(`${AT}/queryTourTaskData`, call => {
    const { args, user, number } = call;
    // One order asked for by its uuid is still answered as a page, with a single entry.
    const found = args.uuid ? [pvPatrols.get(call.text('uuid'), user).record] : ordersAt(pvPatrols, call, call.text('zt'), args.factoryId);
    return page(found.map(replyOf), number('pageNo', 1), number('pageSize', 20));
  });
  micro.post(`${AT}/getTaskStatusCountList`, call =>
    list(
      statusNames.map((name, zt) => ({
        status: `${zt}`,
        name,
        orderCount: ordersAt(pvPatrols, call, `${zt}`, call.args.factoryId).length,
      })),
    ),
  );
  micro.post(`${AT}/getTaskItems`, () => list(patrolCatalogue));
  // An order without findings gives an empty list.
  micro.post(`${AT}/getTaskErrorItems`, call => list(pvPatrols.get(call.text('uuid'), call.user).record.devErrors ?? []));

  micro.post(`${AT}/app/send`, call => {
    pvPatrols.send(patrolIn(call), call.user);
    return simple('操作成功');
  });
  micro.post(`${AT}/app/save`, call => {
    // Saving keeps only abnormal findings: of three with the statuses "0", "1" and null, just the
    // second is stored. Sending passes on all of them.
    const { devErrors, ...patrol } = patrolIn(call);
    pvPatrols.save(
      { ...patrol, uuid: call.text('uuid'), devErrors: devErrors.filter(({ itemStatus }) => itemStatus === ABNORMAL) },
      call.user,
    );
    return simple('保存成功');
  });
  micro.post(`${AT}/deleteTourTask`, call => deleteOrder(pvPatrols, call, call.text('uuid'), ['1']));
};
