/** The same settings and defaults as in the app. */
const DOMAIN = process.env.EXPO_PUBLIC_OSS_DOMAIN ?? 'storage.invalid';
const REGION = process.env.EXPO_PUBLIC_OSS_REGION ?? 'oss-local';
export const BUCKET = process.env.EXPO_PUBLIC_ALIYUN_OSS_BUCKET ?? 'qvz-files';

/** Every bucket is a host of its own: `<bucket>.<region>.<domain>`. */
export const isStorageHost = (host: string) => host.endsWith(`.${DOMAIN}`);

/** The folder of `backend/pictures` among the objects. */
export const DEMO_FOLDER = 'demo/';

export const addressOfObject = (key: string) => `https://${BUCKET}.${REGION}.${DOMAIN}/${key}`;

/** The address under which a demo record keeps a file of `backend/pictures`. */
export const demoFile = (name: string) => addressOfObject(DEMO_FOLDER + name);
