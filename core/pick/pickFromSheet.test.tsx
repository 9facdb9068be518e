import { fireEvent, screen } from 'expo-router/testing-library';
import { Text } from 'react-native';

import { draw, settle } from '~/core/testing/draw';
import { OverlaidStack } from '~/core/testing/OverlaidStack';
import { delay } from '~/core/tools/basics';
import { ActionSheetHost } from '~/core/ui/ActionSheetHost';

import { pickFromSheet } from './pickFromSheet';

const load = jest.fn<Promise<string[]>, []>();
const picked = jest.fn();
const index = () => (
  <>
    <Text onPress={() => void pickFromSheet({ data: load, titleOf: unit => unit, onPicked: picked })}>单位</Text>
    <ActionSheetHost />
  </>
);

const press = (text: string) => settle(() => fireEvent.press(screen.getByText(text)));

test('one tap opens the sheet, which waits, fails and tries again; whoever has closed it is not asked later', async () => {
  load
    .mockRejectedValueOnce(new TypeError('Network request failed'))
    .mockImplementation(() => delay(1000).then(() => ['运维一班', '运维二班']));
  await draw({ _layout: OverlaidStack, index });
  await press('单位');
  expect(screen.getByText('网络异常')).toBeTruthy();
  await press('重试');
  await press('取消');
  await settle(undefined, 1000);
  expect(screen.queryByText('运维二班')).toBeNull();

  await press('单位');
  await settle(undefined, 1000);
  await press('运维二班');
  expect(picked.mock.calls).toEqual([['运维二班']]);
});
