import { act, renderHook } from '@testing-library/react-native';

import { asNoticeError } from '~/core/errors/errorWording';
import { toasts } from '~/core/testing/recordScreens';

import { useUntilLeft } from './useUntilLeft';

test('of several writes under way, each that fails once the screen is left is told by its name, and no other', async () => {
  const { result, unmount } = renderHook(useUntilLeft);
  const works = ['第一张', '第二张', '第三张'].map(name => {
    let reject = (_: Error) => {};
    const work = new Promise((_, fail) => (reject = fail));
    return { reject, followed: result.current(work, `${name}上传失败`) };
  });
  works[0]!.reject(asNoticeError('文件过大'));
  await expect(works[0]!.followed).rejects.toThrow('文件过大');

  unmount();
  works[1]!.reject(asNoticeError('已锁定'));
  works[2]!.reject(asNoticeError('已归档'));
  await act(() => Promise.allSettled(works.map(({ followed }) => followed)));
  expect(toasts).toEqual(['第二张上传失败: 已锁定', '第三张上传失败: 已归档']);
});
