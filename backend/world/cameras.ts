import { orgsUnder, OrgType, TOP_ORG, type Org } from './organisations';

/** "DCU" stands behind a video recorder, "KSHZHPT" on the visual command platform. */
export type Platform = 'YS' | 'LC' | 'ZNLink' | 'Korvane' | 'DCU' | 'KSHZHPT';

export interface Camera {
  id: string;
  name: string;
  type: Platform;
  /** Its number on the platform. */
  nvr?: string;
  channel: string | null;
  org: Org;
  scene: string;
  /** What it sees: a file of `pictures/cameras`. */
  clip: string;
  isOffline?: boolean;
}

const [CABINETS, TRANSFORMER, METERS] = ['switchgear.mp4', 'transformer.mp4', 'recorder.m3u8'];

// prettier-ignore
const posts: (Omit<Camera, 'id' | 'org' | 'nvr'> & { prefix?: string })[] = [
  { name: '高压室', type: 'YS', prefix: 'E', channel: '1', scene: '配电室', clip: CABINETS },
  { name: '1号变压器', type: 'Korvane', prefix: 'kv-', channel: null, scene: '变压器', clip: TRANSFORMER },
  { name: '低压室', type: 'LC', prefix: '6L', channel: '0', scene: '配电室', clip: CABINETS },
  { name: '2号变压器', type: 'ZNLink', prefix: 'ZN', channel: '1', scene: '变压器', clip: TRANSFORMER },
  { name: '计量屏', type: 'DCU', prefix: 'NVR-', channel: '2', scene: '配电室', clip: METERS },
  { name: '1号布控球', type: 'KSHZHPT', prefix: '5', channel: null, scene: '作业现场', clip: TRANSFORMER },
  { name: '2号布控球', type: 'KSHZHPT', prefix: '5', channel: null, scene: '作业现场', clip: CABINETS, isOffline: true },
  { name: '电缆夹层（待接入）', type: 'YS', channel: null, scene: '配电室', clip: CABINETS },
];

/** By the last two digits of a customer's number: how many of the posts it has. */
const equipped: Record<string, number> = { '01': posts.length, '02': 2, '03': 4, '10': 2 };

const camerasAt = (org: Org): Camera[] =>
  posts.slice(0, equipped[org.orgNo.slice(-2)] ?? 0).map(({ prefix, name, ...post }, at) => {
    const id = `${org.orgNo}0${at + 1}`;
    return { ...post, id, name: `${org.abbreviation} ${name}`, nvr: prefix && prefix + id, org };
  });

export const camerasUnder = (orgNo: string) =>
  orgsUnder(orgNo)
    .filter(({ orgType }) => orgType === OrgType.consumer)
    .flatMap(camerasAt);

export const findCamera = (test: (camera: Camera) => boolean) => camerasUnder(TOP_ORG).find(test);

/** The one account that the provider has on the visual command platform. */
export const commandAccount = { user: 'demo', pass: process.env.COMMAND_PLATFORM_PASSWORD ?? 'fake&pass#1' };
