/*
 * Takes check-ins from users and lists them by day, to the user who made them or to a manager for
 * an organisation. Times are kept as text of one fixed form, and both the choice of a day and the
 * order within it compare that text, so save admits no other form. The two lists share one shape,
 * built by listed, while the latest check-in of today has its own.
 */
import { randomUUID } from 'node:crypto';
import { z } from 'zod';

import { refuse, type Call } from '../answer';
import { rest } from '../rest';
import { withStatus } from '../withStatus';
import { checkIns, type CheckIn } from '../world/checkIns';
import { formatTime } from '../world/clock';
import { nameOfCode } from '../world/codes';
import { orgsUnder, type User } from '../world/organisations';
import { isStored } from './objectStorage';

const isManager = ({ userNo }: User) => userNo === 'demo' || userNo === 'demonew';

/**
 * Comes back empty for an unknown type, which save uses to refuse it.
 */
const nameOfType = (type: string) => nameOfCode('ZBGL_QDLX', type);

/** The latest first, also of two within one second. */
const checkInsOn = (date: string, isWanted: (user: User) => boolean) =>
  checkIns()
    .filter(({ time, user }) => time.startsWith(`${date} `) && isWanted(user))
    .sort((one, other) => one.time.localeCompare(other.time))
    .reverse();

/**
 * The count is per user within the rows given: someone with three check-ins that day has 3 in each
 * of their rows.
 */
const listed = (ofDay: CheckIn[]) => ({
  dutysigninrecords: ofDay.map(({ uuid, user, time, type, latitude, longitude, address, remark, photos }) => ({
    uuid,
    username: user.userName,
    userno: user.userNo,
    headpicurl: '',
    time,
    latitude: String(latitude),
    longitude: String(longitude),
    address,
    signintype: type,
    signintypename: nameOfType(type),
    bz: remark ?? '',
    picurls: photos,
    count: ofDay.filter(other => other.user === user).length,
  })),
});

function save({ user, read }: Call) {
  const sent = read({
    signinId: z.string(),
    signinTime: z.string().regex(/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/),
    signinType: z.string(),
    latitude: z.number(),
    longitude: z.number(),
    signinAddress: z.string(),
    bz: z.string().optional(),
    attachUrl: z.array(z.string()),
  });
  if (sent.signinId !== user.userNo) refuse('不能代他人签到');
  if (!nameOfType(sent.signinType)) refuse('签到类型不存在');
  // Photos arrive here as references to earlier uploads, so each must already be stored; an empty
  // list passes.
  if (!sent.attachUrl.every(isStored)) refuse('签到图片不存在，请重新拍摄');
  const { signinTime: time, signinType: type, latitude, longitude, signinAddress: address, bz: remark, attachUrl: photos } = sent;
  checkIns().push({ uuid: randomUUID(), user, time, type, latitude, longitude, address, remark, photos });
}

export default () => {
  rest.on('rest-service/newenergy/dutysignin', {
    getMySignedinInfos: ({ user, text }) => listed(checkInsOn(text('date'), other => other === user)),
    getOtherSignedinInfos({ user, text }) {
      if (!isManager(user)) refuse('没有查看下属签到的权限');
      const under = new Set(orgsUnder(text('org')).map(({ orgNo }) => orgNo));
      return listed(checkInsOn(text('date'), ({ orgNo }) => under.has(orgNo)));
    },
    getLastSignedinInfo({ user }) {
      const today = checkInsOn(formatTime(Date.now(), 'YYYY-MM-DD'), other => other === user);
      // The list runs from the latest, so its first entry is the last check-in. A day without any
      // gives an empty object.
      return { lastsignedininfo: today[0] ? { signedincount: today.length, lastsignedintime: today[0].time } : {} };
    },
    checkUserIfadmin: ({ user }) => ({ sfadmin: isManager(user) ? '1' : '0' }),
  });
  rest.post('rest-service/QVZ/pdops/SaveUserSignInData', withStatus(save));
};
