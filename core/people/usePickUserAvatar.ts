import { call } from '~/core/api/call';
import { notifyError, notifyPromise } from '~/core/kit/errorNotice';
import { AuthSelector } from '~/core/login/auth';
import { formFile } from '~/core/media/formFile';
import { pickImage, type PickedImage } from '~/core/media/pickImage';
import { afterWrite } from '~/core/state/afterWrite';
import { useAppStore } from '~/core/store/hooks';
import { useFunc } from '~/core/tools/reactHooks';

import { notifyUserAvatarChange } from './avatars';
import { postUserAvatar } from './legacyEndpoints';
import { setUserLocalAvatar } from './organizationSlice';

/** Lets the signed-in user choose another picture of themselves; the upload goes on when the screen is left. */
export function usePickUserAvatar() {
  const { dispatch, getState } = useAppStore();

  const change = async (userId: string, picture: PickedImage) => {
    const file = await formFile(picture);
    await afterWrite(call(postUserAvatar, { userId, file }), () => notifyUserAvatarChange(userId));
    dispatch(setUserLocalAvatar(userId, picture.path));
  };
  return useFunc(async () => {
    const user = AuthSelector.user(getState());
    const result = await pickImage({ mediaType: 'image', cropping: true, useFrontCamera: true }).catch(notifyError);
    const picture = result?.type === 'picked' ? result.images[0] : undefined;
    if (picture && user) void notifyPromise(change(user.userId, picture), '头像更新');
  });
}
