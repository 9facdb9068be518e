/*
 * Handles two sorts of machine trouble: start and stop events, which are derived for a unit and
 * can be marked as handled, and findings, which users enter, edit and delete. Handlings are kept
 * apart from the events, under the event's id, so whether one exists decides the event's state.
 * Every event or finding is first looked up within the user's organisation, and the changing
 * operations rely on that lookup refusing before they write.
 */
import { randomUUID } from 'node:crypto';
import { z } from 'zod';

import { refuse, type Call } from '../../answer';
import { formatTime } from '../../world/clock';
import { thingUnder, unitOfOrg } from '../../world/energyUnits';
import { findings, handlings, startStopEventsOf, type Finding } from '../../world/machineTroubles';
import { askedMachine, askedPage, askedUnit } from './asked';
import { enFactory, facEnergy } from './families';

function events(call: Call) {
  // Without a unit the reply is an empty list, not a refusal.
  if (call.args.dwbm === undefined) return { result: [] };
  const unit = askedUnit(call, 'dwbm');
  return {
    result: askedPage(call, startStopEventsOf(unit)).map(({ id, machine, content, time }) => ({
      eventId: id,
      dwmc: unit.name,
      objectName: machine.name,
      content,
      happenTime: formatTime(time),
      state: handlings().has(id) ? '20' : '10',
    })),
  };
}

function askedEvent({ user, text }: Call) {
  const id = text('eventId');
  // An event's id starts with the id of its thing, up to the first "-". That thing leads to the
  // unit whose events are then searched for the full id.
  const unit = unitOfOrg(thingUnder(user.orgNo, id.split('-')[0] ?? '')?.orgNo ?? '');
  return (unit && startStopEventsOf(unit).find(event => event.id === id)) ?? refuse('异常事件不存在或无权查看');
}

function order(call: Call) {
  const { id, time } = askedEvent(call);
  // Until someone handles the event, the order goes out with empty texts. Its number comes from
  // the event's time: 3 May 2024, 08:00:05 gives QT20240503080005.
  const handling = handlings().get(id) ?? { person: '', note: '', handleDate: '' };
  return { eventOrder: { eventId: id, orderId: `qt-${id}`, orderNum: `QT${formatTime(time, 'YYYYMMDDHHmmss')}`, ...handling } };
}

function handle(call: Call) {
  const { id } = askedEvent(call);
  // The first handling stands: a second one is refused before `set` could overwrite it.
  if (handlings().has(id)) refuse('该处理单已被处理');
  handlings().set(id, { person: call.text('person'), note: call.text('note'), handleDate: call.text('handleDate') });
  return {};
}

const isOf = ({ user }: Call, { machine }: Finding) => Boolean(thingUnder(user.orgNo, machine.id));

function findingList(call: Call) {
  // Spread into a new array, so sorting leaves the stored order alone.
  const own = [...findings().values()].filter(finding => isOf(call, finding)).sort((one, other) => other.time - one.time);
  return {
    sbycxxdata: askedPage(call, own).map(({ uuid, machine, finder, time, description, photos }) => ({
      uuid,
      sscq: unitOfOrg(machine.orgNo)?.id,
      sscqmc: unitOfOrg(machine.orgNo)?.name,
      sbid: machine.id,
      sbmc: machine.name,
      fxr: finder,
      fxsj: formatTime(time),
      ycxx: description,
      fjs: photos,
    })),
  };
}

function askedFinding(call: Call) {
  const finding = findings().get(call.text('uuid'));
  // An unknown finding and one of another organisation get the same reply.
  return finding && isOf(call, finding) ? finding : refuse('该异常记录不存在或已被删除');
}

function saveFinding(call: Call) {
  const Texts = z.array(z.string());
  const { isedit, fjids, fjnames, fjurls } = call.read({ isedit: z.boolean(), fjids: Texts, fjnames: Texts, fjurls: Texts });
  // An edit keeps the id and the time of the first entry; all other fields are replaced by those
  // sent.
  const { uuid, time } = isedit ? askedFinding(call) : { uuid: randomUUID(), time: Date.now() };
  const machine = askedMachine(call, 'sbid');
  // Machine and unit are asked for separately, so they are checked to belong together before
  // anything is stored.
  if (machine.orgNo !== askedUnit(call, 'facid').orgNo) refuse('所选设备不属于该用能单位');
  // The three lists are matched by position and the addresses set the count: a missing id falls
  // back to the address, a missing name to an empty text, and surplus ids are ignored.
  const photos = fjurls.map((url, at) => ({ id: fjids[at] ?? url, name: fjnames[at] ?? '', url }));
  findings().set(uuid, { uuid, time, machine, finder: call.text('fxr'), description: call.text('ycxx'), photos });
  return {};
}

function deleteFinding(call: Call) {
  findings().delete(askedFinding(call).uuid);
  return {};
}

export default () => {
  enFactory('queryEventData', events);
  enFactory('eventOrder', { query: order, update: handle });
  facEnergy({ querysbycxx: findingList, savesbycxx: saveFinding, deletesbycxx: deleteFinding });
};
