import { act, renderHook } from '@testing-library/react-native';
import { useState } from 'react';

import { launchImagePicker } from './launchImagePicker';
import { useGridUploads, type UploadBinding } from './useGridUploads';

jest.mock('./launchImagePicker');

/** A grid over a field that holds "old", with uploads that end when the test says so. */
function drawGrid(more: Partial<UploadBinding<string>> = {}) {
  const ends = new Map<string, (error?: Error) => void>();
  const binding: UploadBinding<string> = {
    fileOf: uri => ({ id: uri, uri }),
    upload: ({ uri }) => new Promise((resolve, reject) => ends.set(uri, error => (error ? reject(error) : resolve(uri)))),
    ...more,
  };
  const held: Promise<unknown>[] = [];
  const stops: (() => void)[] = [];
  const { result } = renderHook(() => {
    const [value, onChange] = useState(['old']);
    const onUpload = (upload: Promise<unknown>, _: unknown, stop = () => {}) => void (held.push(upload), stops.push(stop));
    return { value, ...useGridUploads({ binding, value, onChange, onUpload, maxSize: 4 }) };
  });
  return {
    result,
    pick(...uris: string[]) {
      jest.mocked(launchImagePicker).mockResolvedValue({ canceled: false, assets: uris.map(uri => ({ uri, width: 1, height: 1 })) });
      return act(async () => void (await result.current.pick()));
    },
    end: (uri: string, error?: Error) => act(async () => ends.get(uri)?.(error)),
    remove: (place: number) => act(() => result.current.remove(result.current.files[place]!)),
    giveUp: () => act(async () => stops.forEach(stop => stop())),
    outcomes: async () => (await Promise.allSettled(held)).map(({ status }) => status),
    statuses: () => result.current.files.map(({ status }) => status),
  };
}

it('keeps the order of picking whichever upload ends first; a failed one takes a place, but stays out of the field', async () => {
  const { result, pick, end, statuses } = drawGrid();
  await pick('a', 'b', 'c');
  expect(launchImagePicker).toHaveBeenLastCalledWith(expect.objectContaining({ selectionLimit: 3 }));
  await end('c');
  await end('b', new Error('refused'));
  await end('a');
  expect(result.current.value).toEqual(['old', 'a', 'c']);
  expect(statuses()).toEqual(['done', 'done', 'failed', 'done']);
  expect(result.current.hasRoom).toBe(false);
});

it('tells whoever waits of a failed upload, but not of one that was given up', async () => {
  const { pick, end, remove, outcomes } = drawGrid();
  await pick('a', 'b', 'c');
  await remove(3);
  await end('a');
  await end('b', new Error('refused'));
  await end('c', new Error('aborted'));
  expect(await outcomes()).toEqual(['fulfilled', 'rejected', 'fulfilled']);
});

it.each([
  ['calls an upload off', {}, true],
  ['leaves to the service what that keeps at once', { remove: async () => {} }, false],
])('%s when its form is given up', async (_, more, isOff) => {
  const signals: AbortSignal[] = [];
  const { pick, giveUp } = drawGrid({ ...more, upload: (_asset, signal) => new Promise(() => signals.push(signal)) });
  await pick('a');
  await giveUp();
  expect(signals.map(({ aborted }) => aborted)).toEqual([isOff]);
});

it('deletes a photo that was removed while it uploaded, once it has arrived', async () => {
  const deleted: string[] = [];
  const { result, pick, end, remove, statuses } = drawGrid({ remove: async uri => deleted.push(uri) });
  await pick('a');
  await remove(1);
  expect([statuses(), deleted]).toEqual([['done'], []]);
  await end('a');
  expect([result.current.value, deleted]).toEqual([['old'], ['a']]);
});

it('keeps a photo that the service will not delete, and one that may not be removed on its way', async () => {
  const { result, pick, remove, statuses } = drawGrid({ remove: () => Promise.reject(new Error('refused')), keepsPending: true });
  await pick('a');
  await remove(0);
  await remove(1);
  expect([result.current.value, statuses()]).toEqual([['old'], ['done', 'pending']]);
});
