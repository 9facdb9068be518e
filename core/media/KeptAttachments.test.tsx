/*
 * Runs KeptAttachments against a service with mocked answers, and checks what was sent and which
 * messages were shown. One table leaves the screen while photos still wait, with or without a
 * change of login; the other has a deletion refused.
 */
import { router } from 'expo-router';
import { fireEvent, screen } from 'expo-router/testing-library';
import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { acknowledged, list } from '~/core/api/takes';
import { setLoginToken } from '~/core/login/loginToken';
import { answerWith } from '~/core/testing/answerWith';
import { draw, settle } from '~/core/testing/draw';
import { sentTo, toasts } from '~/core/testing/recordScreens';

import { KeptAttachments, type AttachmentService, type Upload } from './KeptAttachments';
import type { PickedImage } from './pickImage';

const mockPick = jest.fn<Promise<unknown>, []>();
jest.mock('./pickImage', () => ({ pickImage: () => mockPick() }));

/**
 * A file is just its address here, so it serves as its own key.
 */
const service: AttachmentService<string, string> = {
  list: endpoint({ name: 'files', via: 'micro', path: 'files/list', take: list(z.string()) }),
  upload: endpoint({
    name: 'upload',
    via: 'micro',
    path: 'files/upload',
    // The name is all that is sent, and what the test reads back to tell the photos apart.
    send: ({ fileName }: Upload<string>) => ({ json: { fileName } }),
    take: acknowledged(),
  }),
  remove: endpoint({ name: 'remove', via: 'micro', path: 'files/remove', take: acknowledged() }),
  keyOf: uri => uri,
  sourceOf: uri => ({ uri }),
};

const Ticket = () => <KeptAttachments service={service} owner="1" nameOfOwner={() => '工作票'} />;

/**
 * Each letter becomes one photo: 'abcd' picks four. The names that were sent can then be joined
 * and compared as one string.
 */
async function pick(files: string) {
  const images = [...files].map((filename): Partial<PickedImage> => ({ path: `file:///${filename}`, filename, mime: 'image/jpeg' }));
  mockPick.mockResolvedValueOnce({ type: 'picked', images });
  await settle(() => fireEvent.press(screen.getByLabelText('添加附件')));
}

test.each([
  ['go out once the ticket was left', () => {}, 'abcdef'],
  ['stay behind with the login that picked them', () => setLoginToken('next'), 'abc'],
])('photos that wait their turn %s', async (_, leave, expected) => {
  await draw({ index: () => null, Ticket });
  answerWith('files/', () => ({ code: 200, type: 'ListData', data: { list: [] } }), 1000);
  await settle(() => router.push('/Ticket'), 2000);
  // Six photos in two goes. With the login unchanged all six are sent, in the order picked; after
  // the change it stays at a, b and c, without the last of the first go and both of the second.
  await pick('abcd');
  await pick('ef');
  await settle(router.back);
  await settle(leave);
  await settle(undefined, 10_000);
  expect(
    sentTo('files/upload')
      .map(({ fileName }) => fileName)
      .join(''),
  ).toBe(expected);
});

test.each([
  ['goes without a word if a colleague has deleted it', [], []],
  ['stays if it is still there', ['a'], ['附件删除失败: 附件不存在']],
])('a photo whose deletion is refused %s', async (_, kept, told) => {
  let held = ['a'];
  // Reads the variable at each request, so a later load can get another list than the first.
  answerWith('files/list', () => ({ code: 200, type: 'ListData', data: { list: held } }));
  answerWith('files/remove', () => ({ code: 40400, type: 'x', data: { message: '附件不存在' } }));
  await draw({ index: Ticket });
  // Set between the drawing and the press: the tile is there to be removed, while the next list
  // already tells whether the file still exists.
  held = kept;
  await settle(() => fireEvent.press(screen.getByLabelText('删除附件1')));
  // The crosses stand for the tiles. The messages are compared as a whole, so an empty list means
  // that none was shown.
  expect([screen.queryAllByLabelText(/^删除附件/).length, toasts]).toEqual([kept.length, told]);
});
