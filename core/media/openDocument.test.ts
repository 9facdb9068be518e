import { Linking } from 'react-native';

import { Messager } from '~/core/kit/Messager';

import { openDocument } from './openDocument';

const openURL = jest.spyOn(Linking, 'openURL').mockResolvedValue(true);
const toast = jest.spyOn(Messager, 'error');
beforeEach(() => jest.clearAllMocks());

test.each([null, '', 'tel:10086', 'intent://x#Intent;end', 'file:///data/x.pdf', 'javascript://https://x', '/web/x.pdf'])(
  '%p is not opened',
  async address => {
    await openDocument(address);
    expect(openURL).not.toHaveBeenCalled();
    expect(toast.mock.calls).toEqual([['未能打开链接']]);
  },
);

test('a web address is opened, and a failure is told', async () => {
  await openDocument('http://example.com/月报.pdf');
  expect(openURL).toHaveBeenCalledWith('http://example.com/月报.pdf');
  expect(toast).not.toHaveBeenCalled();

  openURL.mockRejectedValueOnce(new Error('No activity found'));
  await openDocument('https://example.com/a.pdf');
  expect(toast.mock.calls.map(([text]) => text)).toEqual(['未能打开链接']);
});
