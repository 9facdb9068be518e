/*
 * Serves the repair orders of solar stations: lists and counts, the form for a new order, saving
 * and sending at each step, attachments, and the stations to choose from. The step is named by the
 * path of a write, and `orderIn` puts it into the record as its status. Station ids are checked
 * against the caller's organisation before an order is written or a station's details are given.
 */
import { omit } from 'es-toolkit';

import { refuse, type Call } from '../answer';
import { entity, list, micro, page } from '../micro';
import { formatTime } from '../world/clock';
import { deviceUnder, equipmentOf } from '../world/equipment';
import { pvRepairs } from '../world/flows/repairs';
import { orgsUnder } from '../world/organisations';
import { contactOf, placeOf } from '../world/places';
import { syllablesOf } from '../world/spelling';
import { deleteOrder, ordersAt } from './pvOrders/asked';
import { attachTo, detachFrom } from './pvOrders/attachments';

const AT = 'pdm-microservice-business/pdm/repair';

/**
 * `deviceUnder` finds devices of other classes too, so the class is checked as well; the id of a
 * device inside a station is refused like an unknown one.
 */
function stationOf({ user, number }: Call, name: string) {
  const station = deviceUnder(user.orgNo, number(name));
  return station?.className === 'EpowerSystem' ? station : refuse('电站不存在');
}

/** What a new order starts with. */
const templateFor = ({ user }: Call) => ({
  uuid: null,
  taskNo: null,
  status: 'gzsl',
  businessModel: '20',
  urgencyLevel: '30',
  slrId: user.userNo,
  slrName: user.userName,
  slTime: formatTime(Date.now()),
});

/** Attachments change by their own calls alone. */
function orderIn(call: Call, status: string) {
  const { args, user } = call;
  // Called only for its refusal; the result is not needed.
  stationOf(call, 'factoryId');
  // An order without a uuid is new and gets its creator, time and an empty attachment list.
  // Otherwise this is false, and spreading false adds nothing.
  const created = !args.uuid && { createId: user.userNo, createTime: formatTime(Date.now()), attachmentList: [] };
  // Order matters: what follows `args` overrides it, so a page cannot choose the creator of a new
  // order, nor a status other than the path's.
  return { ...omit(args, ['attachmentList']), ...created, status };
}

export default () => {
  micro.get(`${AT}/not-end/page`, ({ user, args, number }) => {
    // Covers the organisation asked for and those under it, or the user's own if none is given. It
    // can only narrow what `list` returns for this user.
    const units = orgsUnder(String(args.orgNo ?? user.orgNo)).map(({ orgNo }) => orgNo);
    const orders = pvRepairs.list(user).map(({ record }) => record);
    const open = orders.filter(({ status, subburoNo = '' }) => status !== 'end' && units.includes(subburoNo));
    return page(open, number('pageNo'), number('pageSize'));
  });
  micro.get(`${AT}/page`, call =>
    page(ordersAt(pvRepairs, call, call.text('status'), call.args.factoryId), call.number('pageNo'), call.number('pageSize')),
  );
  micro.get(`${AT}/status-count`, call => {
    const statuses = call.text('status').split(',');
    // Every status asked for gets an entry, also when its total is 0.
    return list(statuses.map(status => ({ status, total: ordersAt(pvRepairs, call, status, call.args.factoryId).length })));
  });
  micro.post(`${AT}/delete`, call => deleteOrder(pvRepairs, call, call.text('uuid'), ['gzsl', 'gzqx']));
  // The form for a new order is not filed: its uuid is null, and the order comes into being with
  // its first save or send.
  micro.post(`${AT}/init`, call =>
    entity(call.text('flag') === '0' ? templateFor(call) : pvRepairs.get(call.text('uuid'), call.user).record),
  );
  // Makes a save and a send path for each step, six in all, such as `gzqx/save`.
  for (const status of ['gzsl', 'gzqx', 'gzgd']) {
    micro.post(`${AT}/${status}/save`, call => entity(pvRepairs.save(orderIn(call, status), call.user)));
    micro.post(`${AT}/${status}/send`, call => entity(pvRepairs.send(orderIn(call, status), call.user)));
  }

  micro.get(`${AT}/station/list`, ({ user }) => {
    // The first letter of each syllable, so the syllables "dong" and "hu" give "dh".
    const initialsOf = (name: string) => syllablesOf(name).map(syllable => syllable[0]);
    return list(
      equipmentOf(user.orgNo, 'EpowerSystem').map(({ id, name }) => ({ id: String(id), name, namePy: initialsOf(name).join('') })),
    );
  });
  micro.get(`${AT}/station/get`, call => {
    const { id, name, orgNo } = stationOf(call, 'id');
    // Address, coordinates and contact belong to the station's organisation, not to the station
    // itself. Without a contact, name and telephone are undefined.
    const { address, latitude, longitude } = placeOf(orgNo);
    const contact = contactOf(orgNo);
    const place = { address, latitude: String(latitude), longitude: String(longitude) };
    return entity({ id: String(id), name, contactname: contact?.userName, telephone: contact?.mobile, ...place });
  });

  micro.post(`${AT}/attachment/upload`, call => attachTo(pvRepairs, call, file => file));
  micro.post(`${AT}/attachment/delete`, call => detachFrom(pvRepairs, call));
};
