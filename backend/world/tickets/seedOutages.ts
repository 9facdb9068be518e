/*
 * Fills the demo with outage tickets by playing each one from its start to a planned status.
 * `filled` enters what the handler of the present step would, and `nextStatusOf` and `movedOn`
 * then send the ticket on, so that its history and handlers follow the same rules as a real send.
 * `ticket`, `time` and `sender` are shared between `filled` and the loop. The fixed seed repeats
 * the choices, while the dates count back from today.
 */
import { TO_THE_MINUTE } from '~/core/workflow/defaults';
import { Status } from '~/services/power-start-stop/kinds/powerStartStop';
import { activeFieldsAt, stepOf } from '~/services/power-start-stop/kinds/stepFields';

import { DAY, formatTime, HOUR, MINUTE, startOfDay } from '../clock';
import { childrenOf, equipmentOf, wayTo } from '../equipment';
import { depts, findUser, orgsUnder, OrgType, TOP_ORG, usersOfDept, UserState, type User } from '../organisations';
import { seeded } from '../seeded';
import type { FlowKind } from '../workflows';
import { movedOn, nextStatusOf, stayAt, type Outage } from './outageRoad';

/** The teams that do maintenance, in an organisation and those under it. */
export function maintenanceDeptsUnder(orgNo: string) {
  const own = orgsUnder(orgNo).filter(({ orgType }) => orgType !== OrgType.consumer);
  // A team of another organisation gets that one's abbreviation before its name, so that teams of
  // the same name can be told apart.
  return own.flatMap(org =>
    [...depts.values()]
      .filter(dept => dept.orgNo === org.orgNo && /^(配电)?(运维|抢修|试验).?班$/.test(dept.deptName))
      .map(({ deptNo, deptName }) => ({ value: deptNo, name: org.orgNo === orgNo ? deptName : org.abbreviation + deptName })),
  );
}

export const staffOf = (deptNo: string) => usersOfDept(deptNo).filter(({ userState }) => userState === UserState.valid);

const jobs = ['年度预防性试验', '清扫、紧固接线', '更换电流互感器', '发热缺陷处理'];

/** Two tickets at every step, one of them the demo user's, and a few more: ended ones, a repeated outage, and a pair on one device. */
export const seedOutages: FlowKind<Outage>['seed'] = add => {
  const chance = seeded(1506);
  const me = findUser('demo');
  // The demo user is left out, so that a ticket meant for somebody else can't fall to him by
  // chance.
  const others = maintenanceDeptsUnder(TOP_ORG)
    .slice(0, 4)
    .flatMap(({ value }) => staffOf(value))
    .filter(user => user !== me);
  // One bay of each switch room, so that no two tickets meet by chance.
  const bays = equipmentOf(TOP_ORG, 'SwitchRoom').flatMap(
    ({ id }) => childrenOf(id).findLast(({ className }) => className === 'Bay') ?? [],
  );

  // From the last step back to the first, because later plans get later dates: the further along a
  // ticket is, the older it is.
  const underWay = [Status.Step7, Status.Step6, Status.Step5, Status.Step4, Status.Step3, Status.Step2, Status.Step1, Status.Start];
  const plans: { to: string; isMine?: boolean; isRepeated?: boolean; bay?: number }[] = [
    ...Array.from({ length: 6 }, (_, at) => ({ to: Status.End, isRepeated: at === 4 })),
    { to: Status.Step2, isMine: true, isRepeated: true },
    ...underWay.flatMap(to => [{ to }, { to, isMine: true }]),
    { to: Status.Step4, isMine: true, bay: 0 },
    { to: Status.Step6, isMine: true, bay: 0 },
  ];

  plans.forEach(({ to, isMine, isRepeated, bay: shared }, at) => {
    // The first bay is kept for the pair that shares it, and the others count on from the second.
    // If the bays run out, a random one is taken, and it may already have a ticket.
    const bay = bays[shared ?? at + 1] ?? chance.pick(bays);
    const station = wayTo(bay.id).find(({ className }) => className === 'FactoryStation');
    // On a ticket of the demo user he is both the author and each later handler; on the others
    // every call draws a person anew.
    const somebody = () => (isMine && me) || chance.pick(others);
    const author = somebody();
    // Three tickets a day, the last ones yesterday: of 25 plans the first is put nine days back,
    // as 25 / 3 rounds up to 9.
    const createdAt = startOfDay() - Math.ceil((plans.length - at) / 3) * DAY + 8 * HOUR + chance.between(0, 50) * MINUTE;
    let time = createdAt;
    let sender: User | undefined;
    let ticket: Outage = { status: Status.Start, reFlag: '0', lcclrId: author.userNo, lcclrName: author.userName };

    /** What the handler enters at the ticket's step. */
    function filled() {
      const step = stepOf(ticket);
      // A repeated ticket restores power for a time in its first round and for good in its second;
      // a "2" in both would send it round again.
      const restore = step === Status.Step4 && { sdType: isRepeated && ticket.reFlag !== '1' ? '2' : '1' };
      const handler = findUser(String(ticket.lcclrId)) ?? author;
      const next = somebody();
      const entered = activeFieldsAt(step, { ...ticket, ...restore }).flatMap(({ name }) => {
        // Fields in `tj` name who comes next, the others who is acting now. `movedOn` reads the
        // `tj` ones back to hand the ticket over.
        const person = name.startsWith('tj') ? next : handler;
        const byEnding = {
          rId: person.userNo,
          rName: person.userName,
          Phone: next.mobile,
          Time: formatTime(time, TO_THE_MINUTE),
          Flag: '1',
        };
        // The ending of a name decides its value: `sdsqrId` gets a user number and `tdpzFlag` a
        // "1". A name with none of these endings is left out.
        return Object.entries(byEnding).flatMap(([ending, value]) => (name.endsWith(ending) ? [[name, value]] : []));
      });
      // Only a refused approval leads to the application as a step of its own.
      const refusal = to === Status.Step1 && step === Status.Step2 && { tdpzFlag: '0', tdpzReason: '停电时间与客户生产计划冲突，请改期' };
      sender = handler;
      // The refusal comes last, so that its "0" replaces the "1" just entered for `tdpzFlag`.
      return { ...ticket, ...restore, ...Object.fromEntries(entered), ...refusal };
    }

    // `stayAt` still sees the ticket as it was before this assignment, with the author as its
    // handler.
    ticket = {
      ...filled(),
      jxdwId: author.deptNo,
      jxdwName: author.deptName,
      jxnr: `${station?.name ?? ''} ${bay.name}${jobs[at % jobs.length]}`,
      jxtdsbId: String(bay.id),
      jxtdsbName: bay.name,
      jxtdp: `TDP-${String(at + 1).padStart(3, '0')}`,
      bzaqdjscs: '断开电源侧断路器和隔离开关，验电后装设接地线，悬挂“禁止合闸，有人工作”标示牌',
      history: [stayAt(Status.Step1, ticket, time)],
    };
    // A repeated ticket passes its target in the first round and stops there in the second, once
    // `reFlag` is "1". A target that the road doesn't reach would keep the loop running.
    while (ticket.status !== to || (isRepeated && ticket.reFlag !== '1')) {
      time += chance.between(20, 45) * MINUTE;
      const sent = filled();
      // Both results are worked out from `sent`, since the verdict must be read at the step being
      // left.
      ticket = { ...sent, ...movedOn(sent, time), status: nextStatusOf(sent) };
    }
    // `filled` has also run for a ticket still at its start, so the sender it noted is dropped
    // there: nobody has sent that one yet.
    add(ticket, { author: author.userNo, status: to, createdAt, movedAt: time, sender: to === Status.Start ? undefined : sender });
  });
};
