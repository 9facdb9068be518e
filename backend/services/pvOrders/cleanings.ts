/*
 * Serves the cleaning orders of solar stations, from planning through handling and review to a
 * comparison of yields. An order keeps most of its contents in `items`, keyed by name, each with a
 * value and perhaps a converted value. A step's write picks the items that the step may set, lays
 * them over the stored ones and hands the whole order to `cleanings`. The comparison is worked out
 * afresh at each call and is not stored.
 */
import { attempt, pick, range } from 'es-toolkit';
import { z } from 'zod';

import { refuse, type Call } from '../../answer';
import { entity, list, micro, page, simple } from '../../micro';
import { DAY, formatTime, startOfDay, timeOf } from '../../world/clock';
import { equipment } from '../../world/equipment';
import { cleanings, type Cleaning, type DataItems } from '../../world/flows/pvOrders';
import { yieldsOf } from '../../world/solar';
import type { Stamp } from '../../world/workflows';
import { askedStation, deleteOrder, ordersAt } from './asked';

const AT = 'ism-microservice-business/workorder/pvclean';
const NO_EFFECT_YET = 50082;

/**
 * A status without a name here is shown by its code.
 */
const statusNames: Record<string, string> = { 10: '待处理', 20: '待验收', 30: '已完成' };

/** What each step may write. */
const planItems = ['epower', 'address', 'contact', 'contactPhone', 'planTime', 'cleaner', 'content', 'acceptor'];
const handlingItems = ['weather', 'temperature', 'startTime', 'endTime', 'realCleaner', 'record', 'files'];

const Written = z.array(z.object({ dataitem: z.string(), value: z.string().nullish(), convertValue: z.string().nullish() }));

/**
 * Text that is no JSON leaves `json` empty, which then fails the schema, so both kinds of bad
 * input end in the same refusal.
 */
function sentItems({ text }: Call, names: string[]): DataItems {
  const sent = text('dataItems');
  const [, json] = attempt((): unknown => JSON.parse(sent));
  const items = Written.safeParse(json).data ?? refuse('数据项格式错误');
  // A list such as [{dataitem: "epower", value: "20"}] becomes {epower: {value: "20"}}. Of two
  // items with one name the last wins, and names outside `names` are dropped silently.
  return pick(Object.fromEntries(items.map(({ dataitem, ...item }) => [dataitem, item])), names);
}

const orderOf = ({ text, user }: Call) => cleanings.get(text('uuid'), user).record;

/** The order with other items, as a write of the step at `status`. */
function changed(call: Call, status: string, items: DataItems) {
  // The stored order is the base, so items that the call leaves out survive. An item that is sent
  // replaces the old one whole, including its converted value.
  const order = orderOf(call);
  return { ...order, status, items: { ...order.items, ...items } };
}

/**
 * Lifts the items that a list shows out to the top level; those not written yet are undefined.
 */
const summaryOf = ({ factoryId, factoryName, items, ...order }: Cleaning & Stamp) => ({
  ...order,
  psrId: factoryId,
  psrName: factoryName,
  content: items.content?.value,
  planTime: items.planTime?.value,
  startTime: items.startTime?.value,
  endTime: items.endTime?.value,
  worker: items.cleaner?.value,
  workerName: items.cleaner?.convertValue,
});

function effectOf({ factoryId, items }: Cleaning) {
  const station = equipment().get(Number(factoryId)) ?? refuse('电站不存在');
  // An empty end date is refused like a missing one, with the code that marks a comparison as not
  // available yet.
  const day = startOfDay(timeOf(items.endTime?.value || refuse('未填写清洗结束日期，暂无对比数据', NO_EFFECT_YET)));
  const days = (offsets: number[]) => {
    // Offsets count days from the day on which the cleaning ended, and days that are not over yet
    // are dropped. For an end on the 10th, asked at noon on the 13th, offsets 1 to 7 leave only
    // the 11th and 12th.
    const spans = offsets.map(offset => ({ from: day + offset * DAY, to: day + (offset + 1) * DAY })).filter(({ to }) => to <= Date.now());
    return yieldsOf([station], spans).map(({ generated, efficiency }, at) => ({
      date: formatTime(spans[at]!.from, 'YYYY-MM-DD'),
      ele: generated.toFixed(1),
      efficiency: efficiency?.toFixed(2),
    }));
  };
  // The first full day after the cleaning must be over: for an end on the 10th, that is from
  // midnight at the start of the 12th. Written as a negation, the test also refuses a time that is
  // NaN.
  if (!(day + 2 * DAY <= Date.now())) refuse('清洗结束未满一天，暂无对比数据', NO_EFFECT_YET);
  // `range` leaves out its end, so this is offsets -7 to -1 and 1 to 7. The day of the cleaning
  // itself is in neither list.
  return { thePastSevenDays: days(range(-7, 0)), theNextSevenDays: days(range(1, 8)) };
}

export default () => {
  // What `work` returns is dropped; a refusal inside it keeps the success reply from being
  // reached.
  const write = (path: string, work: (call: Call) => unknown) =>
    micro.post(`${AT}/${path}`, call => {
      work(call);
      return simple('操作成功');
    });

  micro.post(`${AT}/getOrderStatusList`, call => {
    const count = (status: string) => ordersAt(cleanings, call, status, call.args.psrId).length;
    const statuses = call.text('initStatus').split(',');
    return list(statuses.map(status => ({ status, name: statusNames[status] ?? status, orderCount: count(status) })));
  });
  micro.post(`${AT}/getPvCleanOrderList`, call =>
    page(ordersAt(cleanings, call, call.text('status'), call.args.psrId).map(summaryOf), call.number('pageNo'), call.number('pageSize')),
  );
  micro.post(`${AT}/getDetailDataList`, call => {
    const { no, items } = orderOf(call);
    // The order number is not among the items, so it is put in front of them as if it were one.
    // Absent values go out as null, which keeps their keys in the JSON.
    const all: DataItems = { no: { value: no }, ...items };
    return list(
      Object.entries(all).map(([dataItem, item]) => ({ dataItem, value: item?.value ?? null, convertValue: item?.convertValue ?? null })),
    );
  });
  micro.post(`${AT}/getOrderBaseInfoByUuid`, call => entity(summaryOf(orderOf(call))));
  micro.post(`${AT}/getOrderEleDiffInfo`, call => entity(effectOf(orderOf(call))));

  write('createPVCleanWorkOrder', call =>
    cleanings.send({ ...askedStation(call, call.text('psrId')), items: sentItems(call, planItems) }, call.user),
  );
  // Saving and sending build the same record, and differ only in the method of `cleanings` that
  // takes it.
  write('savePVCleanWorkOrder', call => cleanings.save(changed(call, '10', sentItems(call, handlingItems)), call.user));
  write('sendPVCleanWorkOrder', call => cleanings.send(changed(call, '10', sentItems(call, handlingItems)), call.user));
  write('reviewPVCleanWorkOrder', call => {
    const { text, args, user } = call;
    // The reviewer is the user who calls, not a value that the page sends.
    const reviewer = { value: user.userNo, convertValue: user.userName };
    const review = { flag: { value: text('flag') }, suggesstions: { value: String(args.suggesstions ?? '') }, reviewer };
    return cleanings.send(changed(call, '20', review), user);
  });
  micro.post(`${AT}/deletePVCleanWorkOrder`, call => deleteOrder(cleanings, call, call.text('uuid'), ['10']));
};
