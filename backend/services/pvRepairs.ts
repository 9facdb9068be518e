import { omit } from 'es-toolkit';
import { randomUUID } from 'node:crypto';

import { refuse, type Call } from '../answer';
import { entity, list, micro, page, simple } from '../micro';
import { formatTime } from '../world/clock';
import { deviceUnder, equipmentOf } from '../world/equipment';
import { pvRepairs } from '../world/flows/repairs';
import { orgsUnder } from '../world/organisations';
import { contactOf, placeOf } from '../world/places';
import { syllablesOf } from '../world/spelling';
import { storeUpload } from './objectStorage';

const AT = 'pdm-microservice-business/pdm/repair';
const MOST_ATTACHMENTS = 5;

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
  stationOf(call, 'factoryId');
  const created = !args.uuid && { createId: user.userNo, createTime: formatTime(Date.now()), attachmentList: [] };
  return { ...omit(args, ['attachmentList']), ...created, status };
}

/** An order whose attachments the user may change. */
function orderAtHand({ text, user }: Call) {
  const filed = pvRepairs.get(text('uuid'), user);
  if (!pvRepairs.mayActOn(filed.record.uuid, user)) refuse('您不是当前环节的处理人');
  return { filed, attachments: filed.record.attachmentList ?? [] };
}

async function upload(call: Call) {
  const { uploadFile: file, fileName } = call.args;
  orderAtHand(call);
  // Files that may hold scripts would run on this server's pages.
  if (!(file instanceof File) || !/^(image\/(png|jpe?g|webp|gif|hei[cf])|video\/[\w.-]+)$/.test(file.type)) refuse('请上传图片或视频');
  const attachUrl = await storeUpload(file);
  // Others of the same pick have arrived meanwhile.
  const { filed, attachments } = orderAtHand(call);
  if (attachments.length >= MOST_ATTACHMENTS) refuse(`最多上传${MOST_ATTACHMENTS}个附件`);
  const attachment = { uuid: randomUUID(), attachUrl, fileName: String(fileName ?? file.name), createTime: formatTime(Date.now()) };
  pvRepairs.amend(filed, { attachmentList: [...attachments, attachment] });
  return entity(attachment);
}

export default () => {
  micro.get(`${AT}/not-end/page`, ({ user, args, number }) => {
    const units = orgsUnder(String(args.orgNo ?? user.orgNo)).map(({ orgNo }) => orgNo);
    const orders = pvRepairs.list(user).map(({ record }) => record);
    const open = orders.filter(({ status, subburoNo = '' }) => status !== 'end' && units.includes(subburoNo));
    return page(open, number('pageNo'), number('pageSize'));
  });
  micro.post(`${AT}/init`, call =>
    entity(call.text('flag') === '0' ? templateFor(call) : pvRepairs.get(call.text('uuid'), call.user).record),
  );
  for (const status of ['gzsl', 'gzqx', 'gzgd']) {
    micro.post(`${AT}/${status}/save`, call => entity(pvRepairs.save(orderIn(call, status), call.user)));
    micro.post(`${AT}/${status}/send`, call => entity(pvRepairs.send(orderIn(call, status), call.user)));
  }

  micro.get(`${AT}/station/list`, ({ user }) => {
    const initialsOf = (name: string) => syllablesOf(name).map(syllable => syllable[0]);
    return list(
      equipmentOf(user.orgNo, 'EpowerSystem').map(({ id, name }) => ({ id: String(id), name, namePy: initialsOf(name).join('') })),
    );
  });
  micro.get(`${AT}/station/get`, call => {
    const { id, name, orgNo } = stationOf(call, 'id');
    const { address, latitude, longitude } = placeOf(orgNo);
    const contact = contactOf(orgNo);
    const place = { address, latitude: String(latitude), longitude: String(longitude) };
    return entity({ id: String(id), name, contactname: contact?.userName, telephone: contact?.mobile, ...place });
  });

  micro.post(`${AT}/attachment/upload`, upload);
  micro.post(`${AT}/attachment/delete`, call => {
    const { filed, attachments } = orderAtHand(call);
    pvRepairs.amend(filed, { attachmentList: attachments.filter(({ uuid }) => uuid !== call.text('attachmentUuid')) });
    return simple('附件已删除');
  });
};
