import type { ImageSourcePropType } from 'react-native';

import { call } from '~/core/api/call';
import { notifyPromise } from '~/core/kit/errorNotice';
import type { UntilLeft } from '~/core/navigation/useUntilLeft';
import { afterWrite } from '~/core/state/afterWrite';

import { deleteSybgBaseInfo, submitSybgBaseInfo } from './endpoints';
import remove from './img/ic_item_delete.png';
import download from './img/ic_item_download.png';
import edit from './img/ic_item_edit.png';
import submit from './img/ic_item_submit.png';
import verify from './img/ic_verify.png';
import { reloadReports } from './reload';

export interface MenuEntry {
  title: string;
  icon: ImageSourcePropType;
  /** The user is first asked whether to do this to the card's record. */
  asksTo?: string;
  act: () => unknown;
}

/** It ends when the list shows what came of it, so that the menu does not offer the same once more. */
async function write(work: Promise<unknown>, followed: Promise<unknown>, loadingText: string, reload: () => unknown) {
  await Promise.allSettled([notifyPromise(followed, { loadingText }), afterWrite(work, reload)]);
}

interface Report {
  uuid?: string | null;
  bh?: string | null;
}

export const editEntry = (act: () => unknown): MenuEntry => ({ title: '编辑', icon: edit, act });
export const verifyEntry = (act: () => unknown): MenuEntry => ({ title: '审核', icon: verify, act });
export const downloadEntry = (act: () => unknown): MenuEntry => ({ title: '下载', icon: download, asksTo: '导出', act });

export const submitEntry = ({ uuid, bh }: Report, untilLeft: UntilLeft): MenuEntry => ({
  title: '提交',
  icon: submit,
  asksTo: '提交',
  act() {
    const work = call(submitSybgBaseInfo, { uuid });
    return write(work, untilLeft(work, `试验报告 ${bh ?? ''} 提交失败`), '提交', reloadReports);
  },
});

export const deleteEntry = ({ uuid, bh }: Report, untilLeft: UntilLeft, loadingText: string, reload: () => unknown): MenuEntry => ({
  title: '删除',
  icon: remove,
  asksTo: '删除',
  act() {
    const work = call(deleteSybgBaseInfo, { uuid });
    return write(work, untilLeft(work, `试验报告 ${bh ?? ''} 删除失败`), loadingText, reload);
  },
});
