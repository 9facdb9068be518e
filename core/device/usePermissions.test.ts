import { act, renderHook } from '@testing-library/react-native';
import { Alert, PermissionsAndroid } from 'react-native';

import type { PermissionAnswers } from './permissions';
import { ANY_LOCATION, isPermissionsGranted } from './promptRequestMultiplePermission';
import { usePermissions } from './usePermissions';
import { visitAppSettings } from './visitAppSettings';

jest.mock('./visitAppSettings');

const { ACCESS_COARSE_LOCATION: COARSE, ACCESS_FINE_LOCATION: FINE } = PermissionsAndroid.PERMISSIONS;
const reason = { title: '需要定位权限', message: '展示抢修位置', buttonPositive: '确定' };

/** A phone whose user agrees to each of the app's dialogs, answers the system as given, and grants all in the settings. */
async function open(held: string[], answer: PermissionAnswers['CAMERA']) {
  const seen: (string | undefined)[] = [];
  jest.spyOn(PermissionsAndroid, 'check').mockImplementation(async name => held.includes(name));
  jest.spyOn(PermissionsAndroid, 'requestMultiple').mockImplementation(async names => {
    seen.push('system');
    return Object.fromEntries(names.map(name => [name, answer])) as Awaited<ReturnType<typeof PermissionsAndroid.requestMultiple>>;
  });
  jest.spyOn(Alert, 'alert').mockImplementation((_, message, buttons) => {
    seen.push(message);
    buttons?.at(-1)?.onPress?.();
  });
  jest.mocked(visitAppSettings).mockImplementation(async () => void held.push(COARSE, FINE));
  const { result } = renderHook(() => usePermissions(ANY_LOCATION, reason));
  expect(result.current.isValidating).toBe(true);
  await act(async () => {});
  return { result, seen };
}

test.each<[string, string[], PermissionAnswers['CAMERA'], string[], boolean]>([
  ['the rough location is enough', [COARSE], 'denied', [], true],
  ['the reason comes before the question', [], 'granted', ['展示抢修位置', 'system'], true],
  ['a refusal stands', [], 'denied', ['展示抢修位置', 'system'], false],
  ['a lasting refusal leads to the settings', [], 'never_ask_again', ['展示抢修位置', 'system', '权限被禁止，请在设置中打开'], true],
])('%s', async (_, held, answer, dialogs, granted) => {
  const { result, seen } = await open(held, answer);
  expect(seen).toEqual(dialogs);
  expect(isPermissionsGranted(ANY_LOCATION, result.current.data)).toBe(granted);
  expect(result.current.isValidating).toBe(false);
});

test('two presses ask again once', async () => {
  const { result, seen } = await open([], 'denied');
  await act(() => Promise.all([result.current.mutate(), result.current.mutate()]));
  expect(seen.filter(dialog => dialog === 'system')).toHaveLength(2);
});

test('permissions outside a group are all needed', () => {
  expect(isPermissionsGranted([...ANY_LOCATION, 'CAMERA'], { ACCESS_FINE_LOCATION: 'granted', CAMERA: 'denied' })).toBe(false);
});
