import { LoginOverError } from '~/core/errors/errors';
import { setLoginToken } from '~/core/login/loginToken';

import { mergeChanges, readNewest } from './mergeChanges';

interface Device {
  note?: string;
  size?: number | string | null;
  makerId?: string;
  maker?: string;
  model?: string;
  photos?: { url: string }[];
}

const loaded: Device = { note: '', size: 630, makerId: '1', maker: 'A', model: 'A-1', photos: [{ url: 'a' }, { url: 'b' }] };
const choices = [
  ['makerId', 'maker', 'model'],
  ['model', 'size'],
];

test.each<[string, Device, Device, Device]>([
  ['another field', { note: 'mine' }, { size: 800 }, { note: 'mine', size: 800 }],
  ['the same field', { note: 'mine' }, { note: 'theirs' }, { note: 'mine' }],
  ['a field that was typed again as it was', { size: '630' }, { size: 800 }, { size: 800 }],
  ['a field beside one that was cleared', { size: null }, { note: 'theirs' }, { size: null, note: 'theirs' }],
  ['what follows from his own choice', { makerId: '2', maker: 'B' }, { model: 'A-2', size: 800 }, { makerId: '2', maker: 'B' }],
  ['the choice from which his own entry follows', { size: 700 }, { model: 'A-2', size: 800 }, { model: 'A-2', size: 700 }],
  [
    'a photo, where another one was removed',
    { photos: [{ url: 'a' }] },
    { photos: [{ url: 'c' }, { url: 'b' }] },
    { photos: [{ url: 'a' }] },
  ],
])('over a record of which a colleague has changed %s', (_, mine, theirs, saved) =>
  expect(mergeChanges({ ...loaded, ...mine }, { loaded, held: { ...loaded, ...theirs }, choices })).toEqual({ ...loaded, ...saved }),
);

test('a record that could not be read goes out as the form holds it', () => {
  const edited = { ...loaded, note: 'mine' };
  expect(mergeChanges(edited, { loaded, held: undefined })).toBe(edited);
});

test('a record whose reading takes too long holds up no save', async () => {
  jest.useFakeTimers();
  const reading = readNewest(() => new Promise(() => {}));
  await jest.advanceTimersByTimeAsync(5000);
  await expect(reading).resolves.toBeUndefined();
});

test('a record that is read when its user has signed out is not saved in the name of the next', async () => {
  setLoginToken('his');
  const reading = readNewest(async () => {
    setLoginToken('next');
    throw new Error('refused');
  });
  await expect(reading).rejects.toThrow(LoginOverError);
});
