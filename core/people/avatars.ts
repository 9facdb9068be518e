import { call } from '~/core/api/call';
import { MICRO_API_BASE_URL } from '~/core/config/config';
import { openFile } from '~/core/device/localFile';
import { notifyError, notifyPromise } from '~/core/kit/errorNotice';
import { pickImage, type PickedImage } from '~/core/media/pickImage';
import { AuthSelector } from '~/core/session/auth';
import { SECURITY } from '~/core/session/endpoints';
import { useAppStore } from '~/core/store/hooks';
import { useFunc } from '~/core/store/reactHooks';

import { postUserAvatar } from './legacyEndpoints';
import { setUserLocalAvatar } from './organizationSlice';

/** Part of a picture's address, so that image caches take another picture for another address. */
const stamps = new Map<string, number>();
let lastStamp = 0;

export function userAvatarUrl(userId: string) {
  const sid = stamps.get(userId) ?? (lastStamp = Math.max(Date.now(), lastStamp + 1));
  stamps.set(userId, sid);
  return `${MICRO_API_BASE_URL}/${SECURITY}/user/avatar/download/${encodeURIComponent(userId)}?sid=${sid}`;
}

/** The next address of the user's picture is a new one. */
export const notifyUserAvatarChange = (userId: string) => void stamps.delete(userId);

async function formFile({ path: uri, filename, mime }: PickedImage) {
  const file = await openFile(uri);
  // A phone reads the file from where it lies.
  return 'uri' in file ? ({ uri, name: filename, type: mime } as unknown as Blob) : new File([file], filename, { type: mime });
}

/** Lets the signed-in user choose another picture of themselves; the upload goes on when the screen is left. */
export function usePickUserAvatar() {
  const { dispatch, getState } = useAppStore();

  const change = async (userId: string, picture: PickedImage) => {
    await call(postUserAvatar, { userId, file: await formFile(picture) });
    notifyUserAvatarChange(userId);
    dispatch(setUserLocalAvatar(userId, picture.path));
  };
  return useFunc(async () => {
    const user = AuthSelector.user(getState());
    const result = await pickImage({ mediaType: 'image', cropping: true, useFrontCamera: true }).catch(notifyError);
    const picture = result?.type === 'picked' ? result.images[0] : undefined;
    if (picture && user) void notifyPromise(change(user.userId, picture), '头像更新');
  });
}
