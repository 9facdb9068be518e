import dayjs, { type Dayjs } from 'dayjs';
import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { givenListIn, Label, listOf, LooseText, TextOrNumber } from '~/core/api/replyParts';
import { restRow } from '~/core/api/restRows';
import { plain, status } from '~/core/api/takes';
import type { AuthUser } from '~/core/login/auth';

import type { CheckInRecord, CheckInValues } from './records';

const degrees = z
  .unknown()
  .optional()
  .transform(value => Number.parseFloat(String(value)));
const count = z.coerce.number().optional().catch(undefined);

const Reply = z.object({
  uuid: LooseText,
  username: LooseText,
  userno: LooseText,
  headpicurl: LooseText,
  time: TextOrNumber,
  latitude: degrees,
  longitude: degrees,
  address: LooseText,
  signintype: LooseText,
  signintypename: LooseText,
  bz: LooseText,
  picurls: listOf(z.string()).optional().catch(undefined),
  count,
});

const parseCheckInRecord = (reply: z.infer<typeof Reply>): CheckInRecord => ({
  id: reply.uuid,
  userName: reply.username,
  userNo: reply.userno,
  userAvatar: reply.headpicurl,
  time: dayjs(reply.time).valueOf(),
  location: { latitude: reply.latitude, longitude: reply.longitude, address: reply.address },
  work: reply.signintype,
  workDesc: reply.signintypename,
  remark: reply.bz,
  attachments: reply.picurls,
  count: reply.count,
});

const takeRecords = plain(givenListIn('dutysigninrecords', Reply.transform(parseCheckInRecord)));

/** One of the operations that share the path. */
const duty = <Args = void>(invokemethod: string, body?: (args: Args) => object) => ({
  ...restRow('/newenergy/dutysignin'),
  name: `dutysignin/${invokemethod}`,
  send: (args: Args) => ({ json: { invokemethod, ...body?.(args) } }),
});

const DAY = 'YYYY-MM-DD';

export const getMyCheckInHistory = endpoint({
  ...duty('getMySignedinInfos', (day: Dayjs) => ({ date: day.format(DAY) })),
  take: takeRecords,
});

export const getFollowerCheckInHistory = endpoint({
  ...duty('getOtherSignedinInfos', ({ day, orgNo }: { day: Dayjs; orgNo: string }) => ({ date: day.format(DAY), org: orgNo })),
  take: takeRecords,
});

export const getLastCheckInInfoToday = endpoint({
  ...duty('getLastSignedinInfo'),
  take: plain(
    z
      .object({ lastsignedininfo: z.object({ signedincount: count, lastsignedintime: LooseText }) })
      .transform(({ lastsignedininfo: last }) => ({ count: last.signedincount ?? 0, time: last.lastsignedintime })),
  ),
});

export const isCheckInManager = endpoint({
  ...duty('checkUserIfadmin'),
  take: plain(z.object({ sfadmin: Label }).transform(({ sfadmin }) => sfadmin === '1')),
});

export const postCheckIn = endpoint({
  ...restRow('/QVZ/pdops/SaveUserSignInData'),
  send: ({ values, user }: { values: CheckInValues; user: AuthUser }) => ({
    json: {
      signinId: user.userNo,
      signinName: user.userName,
      signinOrgNo: user.subBuroNo,
      signinOrgName: user.subBuroName,
      signinTime: dayjs(values.time).format('YYYY-MM-DD HH:mm:ss'),
      signinType: values.work,
      latitude: values.location.latitude,
      longitude: values.location.longitude,
      signinAddress: values.location.address,
      bz: values.remark,
      attachUrl: values.attachments ?? [],
    },
  }),
  writes: true,
  take: status(0, z.unknown()),
});
