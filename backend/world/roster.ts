import { dayNumber, timeOf, wallClock } from './clock';
import { demoTable } from './demoTable';
import { findUser, NEW_BRANCH, orgs, UserState, users, type User } from './organisations';

/** A leader's request that another take over one duty day. */
export interface Change {
  uuid: string;
  orgNo: string;
  /** "2026-03-01". */
  date: string;
  applicant: User;
  asked: User;
  reason: string;
  /** Not yet sent, waiting for the answer, answered. */
  status: 'sq' | 'qr' | 'gd';
  isAgreed?: boolean;
  isWithdrawn?: boolean;
}

const TURN = 5;

/** In their turn. The head office lends two of its people to the first branch. */
function leadersOf(orgNo: string): (User | undefined)[] {
  const own = [...users.values()].filter(user => user.orgNo === orgNo && user.userState === UserState.valid);
  return orgNo === NEW_BRANCH ? [findUser('demo'), own[0], findUser('demomfa'), own[1], findUser('demonew')] : own.slice(0, TURN);
}

/** Every third turn of the fourth leader is left open. */
function plannedFor(orgNo: string, date: string) {
  const day = Math.abs(dayNumber(timeOf(date)));
  return day % (3 * TURN) === 3 ? undefined : leadersOf(orgNo)[day % TURN];
}

type State = Pick<Change, 'status' | 'isAgreed' | 'isWithdrawn'>;

export const isOpen = ({ status, isWithdrawn }: State) => status !== 'gd' && !isWithdrawn;

/** Each request is for a day of its own. The open ones are for days still to come, which late in a month are the next one's. */
function seed(): Change[] {
  const taken = new Set<string>();
  const request = (from: string, to: string, reason: string, state: State) => {
    const [applicant, asked] = [findUser(from)!, findUser(to)!];
    const first = isOpen(state) ? wallClock().add(1, 'day') : wallClock().startOf('month');
    const dates = Array.from({ length: 5 * TURN }, (_, at) => first.add(at, 'day').format('YYYY-MM-DD'));
    const date = dates.find(day => plannedFor(NEW_BRANCH, day) === applicant && !taken.has(day))!;
    taken.add(date);
    return { uuid: `change-${date}`, orgNo: NEW_BRANCH, date, applicant, asked, reason, ...state };
  };
  return [
    request('demo', 'demomfa', '临时参加安全培训', { status: 'qr', isWithdrawn: true }),
    request('demomfa', 'demo', '家中有事，请代班一天', { status: 'gd', isAgreed: false }),
    request('demo', 'demomfa', '当天到南京分公司检查', { status: 'gd', isAgreed: true }),
    request('demo', 'demomfa', '配合客户年度检修', { status: 'qr' }),
    request('demo', 'demomfa', '参加供电公司协调会', { status: 'sq' }),
    request('demomfa', 'demo', '外出参加调度员复审', { status: 'qr' }),
  ];
}

/** The oldest first. */
export const changes = demoTable(seed);

/** A day belongs to whoever last agreed to take it over, else to whom the plan gives it. */
export function dutyOn(orgNo: string, date: string) {
  const requests = changes().filter(change => change.orgNo === orgNo && change.date === date);
  const leader = requests.findLast(({ isAgreed }) => isAgreed)?.asked ?? plannedFor(orgNo, date);
  return { uuid: `duty-${orgNo}-${date}`, orgName: orgs.get(orgNo)?.orgName, leader, requests };
}
