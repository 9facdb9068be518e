import { call } from '~/core/api/call';
import { APP_NAME, isProtected, WEB_BASE_URL } from '~/core/config/config';
import { cachedFile, deleteFile, downloadFile, md5OfFile } from '~/core/device/cachedFiles';
import { buildNumber } from '~/core/device/installedApp';
import { ApiError, LegacyApiError } from '~/core/errors/errors';
import { asNoticeError, getPrettyErrorMessage } from '~/core/errors/errorWording';
import { createPersistedStore } from '~/core/store/persistedStore';
import { logPromise, noop } from '~/core/tools/basics';

import { getAppFiles, NO_FILES } from './endpoints';

export interface AppVersionInfo {
  versionCode: number;
  fileId: number;
  fileName: string;
  md5: string | null;
}

type VersionQuery =
  | { status: 'fetching'; fetchVersionPromise: Promise<AppVersionInfo | null> }
  | { status: 'success'; data: AppVersionInfo | null }
  | { status: 'error'; error: string };

interface Download {
  status: 'downloading' | 'completed' | 'error';
  url: string;
  fileUri: string;
  /** From 0 to 1. */
  progress: number;
  errorMessage?: string;
}

interface UpgradeState {
  versionQuery?: VersionQuery;
  download?: Download;
  _resumableDownloadTask?: AbortController;
  /** Stands until it is installed or found damaged. */
  lastSuccessfulDownload?: { fileUri: string; url: string; md5: string; versionCode: number };
}

export const upgradeStore = createPersistedStore<UpgradeState>({
  name: 'upgrade-android',
  version: 1,
  initial: {},
  keep: ['lastSuccessfulDownload'],
});

const { getState, setState } = upgradeStore;

export const isNewer = ({ versionCode }: { versionCode: number }) => versionCode > buildNumber;

export const hasNewVersion = ({ versionQuery }: UpgradeState) =>
  versionQuery?.status === 'success' && versionQuery.data !== null && isNewer(versionQuery.data);

/** The newest package that there is for this app. */
export async function getLastAndroidAppVersion(): Promise<AppVersionInfo | null> {
  try {
    const [newest] = (await call(getAppFiles)).sort((one, other) => other.FileVersion - one.FileVersion);
    if (!newest) return null;
    const { FileVersion: versionCode, FileId: fileId, FileName: fileName, FileMd5: md5 = null } = newest;
    return { versionCode, fileId, fileName, md5 };
  } catch (error) {
    if (error instanceof LegacyApiError && error.code === NO_FILES) return null;
    throw error;
  }
}

/** Never fails: what went wrong is found in the store. */
export function checkLatestVersion(): Promise<AppVersionInfo | null> {
  const { versionQuery } = getState();
  if (versionQuery?.status === 'fetching') return versionQuery.fetchVersionPromise;
  const fetchVersionPromise = getLastAndroidAppVersion().then(
    data => {
      setState({ versionQuery: { status: 'success', data } });
      return data;
    },
    (error: unknown) => {
      setState({ versionQuery: { status: 'error', error: getPrettyErrorMessage(error) } });
      return null;
    },
  );
  setState({ versionQuery: { status: 'fetching', fetchVersionPromise } });
  return fetchVersionPromise;
}

const FOLDER = 'upgrades';

export const getAppDownloadUrl = (fileId: number) => `${WEB_BASE_URL}/web/mobile/file/${fileId}/download.htm`;

/** The server's name for the file must not lead out of the folder. */
function localNameOf({ fileName, versionCode }: AppVersionInfo) {
  const name = fileName.split(/[/\\]/).at(-1) ?? '';
  return /^\.*$/.test(name) ? `${APP_NAME}-${versionCode}.apk` : name;
}

const isSameMd5 = (one?: string | null, other?: string | null) => !one || !other || one.toLowerCase() === other.toLowerCase();

/** What fails on the phone itself has only its plain message to show. */
const named = (error: unknown) => (error instanceof ApiError ? error : asNoticeError(error, (error as Error).message));

const change = (fields: Partial<Download>) => setState({ download: { ...getState().download!, ...fields } });

/** Gives nothing when the same package is on its way or there already, and when another download takes this one's place. */
export async function startDownload(version: AppVersionInfo) {
  const url = getAppDownloadUrl(version.fileId);
  const { download, _resumableDownloadTask: running } = getState();
  if (download?.url === url && download.status !== 'error') return undefined;
  running?.abort();

  const fileUri = cachedFile(FOLDER, localNameOf(version));
  const own = new AbortController();
  setState({ download: { status: 'downloading', url, fileUri, progress: 0 }, _resumableDownloadTask: own });
  try {
    if (!isProtected(url)) throw new Error('安装包只能通过 HTTPS 下载');
    const onProgress = (progress: number) => own.signal.aborted || change({ progress });
    await downloadFile(url, fileUri, { signal: own.signal, onProgress });
    const md5 = await md5OfFile(fileUri);
    if (own.signal.aborted) return undefined;
    if (!md5 || !isSameMd5(md5, version.md5)) throw new Error('MD5 mismatch');
    change({ status: 'completed' });
    setState({ lastSuccessfulDownload: { fileUri, url, md5, versionCode: version.versionCode } });
    return { uri: fileUri, md5 };
  } catch (error) {
    if (own.signal.aborted) return undefined;
    const failure = named(error);
    change({ status: 'error', errorMessage: getPrettyErrorMessage(failure) });
    logPromise(deleteFile(fileUri));
    throw failure;
  } finally {
    if (getState()._resumableDownloadTask === own) setState({ _resumableDownloadTask: undefined });
  }
}

/** The package that waits to be installed. One that was installed, or that is gone or damaged, is forgotten. */
export async function getReadyPackage() {
  await upgradeStore.restored;
  const ready = getState().lastSuccessfulDownload;
  if (!ready) return undefined;
  const md5 = isNewer(ready) && (await md5OfFile(ready.fileUri));
  if (md5 && isSameMd5(md5, ready.md5)) return ready;
  // It may be offered and downloaded again.
  setState({ lastSuccessfulDownload: undefined, download: undefined });
  await deleteFile(ready.fileUri).catch(noop);
  return undefined;
}
