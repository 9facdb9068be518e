/*
 * Checks that a failed load can be retried inside the opened list, and that the item picked there
 * shows in the box afterwards.
 */
import '~/core/testing/listSizes';
import { fireEvent, screen } from 'expo-router/testing-library';

import { stackLayout } from '~/core/navigation/layouts';
import { draw, settle } from '~/core/testing/draw';

import { ListPicker } from './ListPicker';
import { PickList } from './PickList';
import { useLoadedChoice } from './useListChoice';

const load = jest.fn<Promise<{ name: string }[]>, []>();
const products = { name: 'products', load };
const Products = () => <ListPicker {...useLoadedChoice(products, {})} placeHolder="选择产品" />;

const press = (text: string) => settle(() => fireEvent.press(screen.getByText(text)), 300);

test('one tap opens a list that could not be loaded, and what is picked there stays', async () => {
  const lost = new TypeError('Network request failed');
  // The first two calls fail and later ones succeed, so both failures must be used up before the
  // single tap on '重试' for '糕点' to appear.
  load
    .mockRejectedValueOnce(lost)
    .mockRejectedValueOnce(lost)
    .mockResolvedValue([{ name: '水饺' }, { name: '糕点' }]);
  await draw({ _layout: stackLayout({}), index: Products, PickList });
  await press('选择产品');
  expect(screen.getByText('网络异常')).toBeTruthy();
  await press('重试');
  await press('糕点');
  expect(screen.getByText('糕点')).toBeTruthy();
});
