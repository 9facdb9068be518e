import { confirm } from '~/core/device/confirm';
import { openInstaller } from '~/core/device/installer';
import { getPrettyErrorMessage } from '~/core/errors/errorWording';
import { Messager } from '~/core/kit/Messager';
import { logPromise } from '~/core/tools/basics';

import { checkLatestVersion, getReadyPackage, isNewer, startDownload, upgradeStore, type AppVersionInfo } from './upgrader';

let isAsking = false;

/** One question at a time: a second press, or the check at start, may come upon an open dialog. */
async function ask(question: Parameters<typeof confirm>[0]) {
  if (isAsking) return false;
  isAsking = true;
  const answer = await confirm({ ...question, outlivesLogin: true });
  isAsking = false;
  return answer;
}

/** Offers what is newer than this build, and leads from the download to the installer. Silent, it says nothing else. */
export async function promptUpgrade({ silent = false } = {}) {
  const ready = await getReadyPackage();
  if (ready) {
    const isWanted = await ask({ title: '下载完成', message: '新版本已下载完成，是否安装？', yes: '安装' });
    if (isWanted) logPromise(openInstaller(ready.fileUri));
    return;
  }

  const { download } = upgradeStore.getState();
  if (download?.status === 'downloading') {
    const part = download.progress > 0 ? ` ${Math.round(download.progress * 100)}%` : '';
    Messager.info(`正在下载${part}`);
    return;
  }

  const version = await checkLatestVersion();
  if (version && isNewer(version)) {
    if (await ask({ title: '发现新版本', message: '是否下载并安装?', yes: '下载' })) await downloadAndInstall(version);
    return;
  }
  const { versionQuery } = upgradeStore.getState();
  if (silent) return;
  if (versionQuery?.status === 'error') Messager.error(`检查更新失败: ${versionQuery.error}`);
  else Messager.info('当前已是最新版本');
}

async function downloadAndInstall(version: AppVersionInfo) {
  Messager.info('开始下载');
  try {
    const result = await startDownload(version);
    if (result) logPromise(openInstaller(result.uri));
  } catch (error) {
    Messager.error(`下载失败: ${getPrettyErrorMessage(error)}`);
  }
}
