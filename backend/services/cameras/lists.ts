/*
 * Lists cameras for two generations of the app, each limited to its own platforms. The older one
 * asks a plain web address and names the organisation in the query; the newer ones go through the
 * micro-API and take it from the signed-in user.
 */
import { groupBy, pick } from 'es-toolkit';
import type { Hono } from 'hono';

import { found, list, micro } from '../../micro';
import { camerasUnder, commandAccount, type Camera, type Platform } from '../../world/cameras';

/** Each generation is told of the platforms that it can play. */
const legacyPlatforms: Platform[] = ['YS', 'Korvane', 'DCU', 'KSHZHPT'];
const newCameras = (orgNo: string) => camerasUnder(orgNo).filter(({ type }) => type !== 'DCU');

const recordOf = (camera: Camera) => ({ ...pick(camera, ['id', 'name', 'type', 'channel']), nvr: camera.nvr ?? null });

/**
 * Missing texts become empty strings here, where `recordOf` gives null for `nvr`. Only `KSHZHPT`
 * cameras carry an address and account, the address being the origin the request came to.
 */
const legacyItemOf = ({ name, type, nvr = '', channel }: Camera, url: string) => ({
  name,
  type,
  nvr,
  channel: channel ?? '',
  ...(type === 'KSHZHPT' && { url, username: commandAccount.user, password: commandAccount.pass }),
});

export default (app: Hono) => {
  app.get('/web/easycamera/getCameraForAppExt.htm', c => {
    const cameras = camerasUnder(c.req.query('sub') ?? '').filter(({ type }) => legacyPlatforms.includes(type));
    return c.json(
      Object.entries(groupBy(cameras, ({ org }) => org.orgNo)).map(([orgNo, own]) => ({
        orgNo,
        orgName: own[0]?.org.orgName,
        cameraList: own.map(camera => legacyItemOf(camera, new URL(c.req.url).origin)),
      })),
    );
  });

  const at = 'energyplanmanagement-microservice-business/pdmanagement/cameras/';
  micro.post(`${at}getCameraListBySubburos`, ({ user }) => {
    // Without cameras this refuses, while the scene list below answers with an empty list.
    const cameras = found(newCameras(user.orgNo), '未查询到数据');
    return list(cameras.map(camera => ({ ...recordOf(camera), subburo: camera.org.orgNo, subburoName: camera.org.orgName })));
  });
  // Scenes are grouped by name across all organisations under the user's, and carry the user's
  // `orgNo`. The inner `at` is the group's position, so the first id ends in `-1`.
  micro.post(`${at}getSceneAndCameraList`, ({ user: { orgNo } }) =>
    list(
      Object.entries(groupBy(newCameras(orgNo), ({ scene }) => scene)).map(([name, own], at) => ({
        uuid: `${orgNo}-${at + 1}`,
        name,
        orgNo,
        type: '1',
        cameraList: own.map(recordOf),
      })),
    ),
  );
};
