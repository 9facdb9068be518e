import { z } from 'zod';

// Expo replaces `process.env.EXPO_PUBLIC_…` in the build only where it stands in full, so no loop over names.
const env = {
  origin: process.env.EXPO_PUBLIC_ORIGIN,
  plainHttpHost: process.env.EXPO_PUBLIC_PLAIN_HTTP_HOST,
  webBase: process.env.EXPO_PUBLIC_WEB_BASE_URL,
};

/** In the browser every service stands behind the page's own address; a phone's build must name one. */
const origin = env.origin ?? (process.env.EXPO_OS === 'web' ? globalThis.location.origin : undefined);
const under = (base: string | undefined, path: string) => (base === undefined ? undefined : base + path);
const web = env.webBase ?? origin;

/** Where the local back end is, for a phone in its network: only such a build names its origin by plain HTTP. */
export const LOCAL_BACK_END = env.origin?.startsWith('http:') ? env.origin : undefined;

const missing = 'Missing setting: build with EXPO_PUBLIC_<its name>, or with EXPO_PUBLIC_ORIGIN for all addresses';

const Keys = z.record(
  z.enum(['MEASURE_NAME_SPACE', 'MICRO_SERVICE_ACCESS_KEY', 'NLS_APPKEY', 'PUB_KEY', 'OSS_REGION', 'OSS_DOMAIN', 'AMAP_WEB_API_KEY']),
  z.string(missing),
);

/** The demo's values are plainly fake, so a build for any other back end must bring its own. */
const orDemo = (given: string | undefined, demo: string) => given ?? (process.env.EXPO_OS === 'web' || LOCAL_BACK_END ? demo : undefined);

const keys = Keys.parse({
  MEASURE_NAME_SPACE: orDemo(process.env.EXPO_PUBLIC_MEASURE_NAME_SPACE, 'http://measure.invalid/'),
  MICRO_SERVICE_ACCESS_KEY: orDemo(process.env.EXPO_PUBLIC_MICRO_SERVICE_ACCESS_KEY, 'FAKEACCESSKEY000'),
  NLS_APPKEY: orDemo(process.env.EXPO_PUBLIC_NLS_APPKEY, 'FAKENLSAPPKEY000'),
  OSS_REGION: orDemo(process.env.EXPO_PUBLIC_OSS_REGION, 'oss-local'),
  OSS_DOMAIN: orDemo(process.env.EXPO_PUBLIC_OSS_DOMAIN, 'storage.invalid'),
  AMAP_WEB_API_KEY: orDemo(process.env.EXPO_PUBLIC_AMAP_WEB_API_KEY, '0'.repeat(32)),
  // The public half of the demo's key pair.
  PUB_KEY: orDemo(
    process.env.EXPO_PUBLIC_PUB_KEY,
    'MIIBIjANBgkqhkiG9w0BAQEFAAOCAQ8AMIIBCgKCAQEAyXQPasBJYsJYolrM1D6E00x8TYLnUqPOHC/mP4/P+GGTXQCjwU9p8W' +
      'SLHoy/+9WLhq//fU6GQjeQEO9SPDsje+PiRfsm5nnflO/Yg7pTpO0iEG7FwjS+2BmYpKsQbvVlAdtlUdcjQunTFo6KhZSez6W1' +
      'KcXgJaZnvvSOcxnxhRkQE2xNE5okguI213pioV6Gsx7LYSeuzl/hwH83p3UyFp0MqDRnNwF6QFrEmm/0L5+bgmPMV3gDTI0sen' +
      'psCny9KFbRgl6QaIxzJF3XE+6Cn4fA+3BF5GssB1hc2Q7tMv7AJ3pS6CdCG+Reg+EZX05ZSTvXXfXLx3OfoOvNXobCEwIDAQAB',
  ),
});

const Settings = z.record(
  z.enum([
    'APP_DISPLAY_NAME',
    'APP_NAME',
    'WEB_BASE_URL',
    'API_BASE_URL',
    'MEASURE_BASE_URL',
    'MEASURE_NAME_SPACE',
    'REMOTE_CAMERA_BASE_URL',
    'ALIYUN_OSS_BUCKET',
    'MICRO_SERVICE_BASE_URL',
    'MICRO_SERVICE_ACCESS_KEY',
    'MICRO_API_BASE_URL',
    'APP_AGREEMENT_BASE_URL',
    'KORVANE_CAMERA_BASE_URL',
    'APPLINK_URL',
    'NLS_APPKEY',
  ]),
  z.string(missing),
);

/** Whether nobody can change on the way what comes from there: by HTTPS, or from the one host that the build excepts. */
export function isProtected(url: string) {
  const host = /^http:\/\/([^/:]+)/i.exec(url)?.[1];
  const isOwnPage = process.env.EXPO_OS === 'web' && host === globalThis.location.hostname;
  return !host || host === env.plainHttpHost || isOwnPage;
}

const checkCameraRelay = (url: string) => {
  if (!isProtected(url) && url !== origin) {
    throw new Error('REMOTE_CAMERA_BASE_URL must be HTTPS, or its host named by EXPO_PUBLIC_PLAIN_HTTP_HOST');
  }
};

/** Every setting must be there, or the application does not start. */
export function readSettings(settings: Record<string, unknown>) {
  const checked = Settings.parse(settings);
  checkCameraRelay(checked.REMOTE_CAMERA_BASE_URL);
  return checked;
}

export const {
  /** Product name that users see. */
  APP_DISPLAY_NAME,
  /** Product code that the back ends know. */
  APP_NAME,
  WEB_BASE_URL,
  API_BASE_URL,
  MEASURE_BASE_URL,
  MEASURE_NAME_SPACE,
  REMOTE_CAMERA_BASE_URL,
  ALIYUN_OSS_BUCKET,
  MICRO_SERVICE_BASE_URL,
  MICRO_SERVICE_ACCESS_KEY,
  MICRO_API_BASE_URL,
  APP_AGREEMENT_BASE_URL,
  KORVANE_CAMERA_BASE_URL,
  APPLINK_URL,
  NLS_APPKEY,
} = readSettings({
  APP_DISPLAY_NAME: process.env.EXPO_PUBLIC_APP_DISPLAY_NAME ?? 'Tavrin',
  APP_NAME: process.env.EXPO_PUBLIC_APP_NAME ?? 'QVZ',
  WEB_BASE_URL: web,
  API_BASE_URL: process.env.EXPO_PUBLIC_API_BASE_URL ?? under(web, '/web/mobile/rest/mobileWorkService.view'),
  MEASURE_BASE_URL: process.env.EXPO_PUBLIC_MEASURE_BASE_URL ?? under(origin, '/webservice/dataCenterService'),
  MEASURE_NAME_SPACE: keys.MEASURE_NAME_SPACE,
  REMOTE_CAMERA_BASE_URL: process.env.EXPO_PUBLIC_REMOTE_CAMERA_BASE_URL ?? origin,
  ALIYUN_OSS_BUCKET: process.env.EXPO_PUBLIC_ALIYUN_OSS_BUCKET ?? 'qvz-files',
  MICRO_SERVICE_BASE_URL: process.env.EXPO_PUBLIC_MICRO_SERVICE_BASE_URL ?? origin,
  MICRO_SERVICE_ACCESS_KEY: keys.MICRO_SERVICE_ACCESS_KEY,
  MICRO_API_BASE_URL: process.env.EXPO_PUBLIC_MICRO_API_BASE_URL ?? under(web, '/bsgw'),
  APP_AGREEMENT_BASE_URL: process.env.EXPO_PUBLIC_APP_AGREEMENT_BASE_URL ?? under(web, '/web/app/qvz/agreement'),
  KORVANE_CAMERA_BASE_URL: process.env.EXPO_PUBLIC_KORVANE_CAMERA_BASE_URL ?? origin,
  APPLINK_URL: process.env.EXPO_PUBLIC_APPLINK_URL ?? under(web, '/web/dev.html'),
  NLS_APPKEY: keys.NLS_APPKEY,
});

export const SERCIE_AGREEMENT_URL = `${APP_AGREEMENT_BASE_URL}/service.html`;
export const PRIVACY_AGREEMENT_URL = `${APP_AGREEMENT_BASE_URL}/privacy.html`;
export const AGREEMENT_META_URL = `${APP_AGREEMENT_BASE_URL}/meta.json`;

/** Printed into the photos of a check-in. */
export const WATERMARK_BRAND = process.env.EXPO_PUBLIC_WATERMARK_BRAND ?? 'Korvane电力';

export const WECHAT_AVAILABLE = true;

export const AMAP_JS_APP_KEY = process.env.EXPO_PUBLIC_AMAP_JS_APP_KEY ?? '0'.repeat(32);
export const { AMAP_WEB_API_KEY } = keys;
/** The map provider's web services, its pages for browsers, and the script that draws its maps. */
export const AMAP_SERVICE_URL = process.env.EXPO_PUBLIC_AMAP_SERVICE_URL ?? origin;
export const AMAP_PAGE_URL = process.env.EXPO_PUBLIC_AMAP_PAGE_URL ?? under(origin, '/map');
export const AMAP_SCRIPT_URL = process.env.EXPO_PUBLIC_AMAP_SCRIPT_URL ?? 'https://webapi.amap.com/maps';

/** The open platform of the EZVIZ cameras. */
export const EZVIZ_URL = process.env.EXPO_PUBLIC_EZVIZ_URL ?? origin;

/** Where recorded speech becomes text. */
export const NLS_URL = process.env.EXPO_PUBLIC_NLS_URL ?? origin;

/** Stored files lie at `<bucket>.<region>.<domain>`. */
export const DEFAULT_OSS_REGION = keys.OSS_REGION;
export const DEFAULT_OSS_DOMAIN = keys.OSS_DOMAIN;

/** Sign-in encrypts the password with this RSA key: `raw` is its SubjectPublicKeyInfo in Base64, `pom` the PEM block. */
export const pub_key = {
  raw: keys.PUB_KEY,
  pom: `-----BEGIN PUBLIC KEY-----\n${keys.PUB_KEY.replace(/.{64}(?=.)/g, '$&\n')}\n-----END PUBLIC KEY-----`,
};

// Names by which the legacy screens know the same settings.
export const API_HTTP_URL = API_BASE_URL;
export const MEASURE_URL = MEASURE_BASE_URL;
export const OSS_BUCKET = ALIYUN_OSS_BUCKET;
export const APP_CODE = APP_NAME;

// Pages of the provider's web platform; a user may use a legacy feature when the list of permissions holds its page.
export const AUTH_REPAIR = '/repair/init.htm';
export const AUTH_METER_INSTALL = '/checkPoint/init.htm';
export const AUTH_PATROL = '/tourTask/tourTaskInit.htm';
export const AUTH_FLAW = '/flaw/init.htm';
export const AUTH_REPAIR_STATISTICS = '/repair/repairAnalysisInFactory.htm';
export const AUTH_PATROL_STATISTICS = '/statTourCircs/Init.htm?type=consume';
export const AUTH_FLAW_STATISTICS = '/flaw/statInit.htm';
export const AUTH_GFREPAIR = '/epowerrepair/init.htm';

export const APPBAR_HEIGHT = 56;
