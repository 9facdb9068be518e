import '~/core/testing/listSizes';
import AsyncStorage from '@react-native-async-storage/async-storage';
import { router } from 'expo-router';
import { fireEvent, screen } from 'expo-router/testing-library';
import { useEffect } from 'react';

import { Alert } from '~/core/device/alert';
import { mediaPickers, findLostPhoto } from '~/core/device/mediaPickers';
import { dropPhotoNote, readPhotoNotes } from '~/core/device/photoNote';
import { Form } from '~/core/form/Form';
import type { FormInstance } from '~/core/form/FormInstance';
import { useScreenForm } from '~/core/form/useScreenForm';
import { messageEmitter } from '~/core/kit/Messager';
import { setLoginToken } from '~/core/login/loginToken';
import { queryClient } from '~/core/query/queryClient';
import { querySessionData } from '~/core/session/sessionQuery';
import { draw, settle } from '~/core/testing/draw';
import { noop } from '~/core/tools/basics';

import { FieldImageWall } from './FieldImageWall';
import { launchImagePicker } from './launchImagePicker';
import { putOSSObject } from './putOSSObject';
import { takeUpPhotos } from './takeUpPhoto';

jest.mock('./putOSSObject', () => ({ putOSSObject: jest.fn() }));
jest.mock('~/core/device/mediaPickers', () => {
  const granted = async () => ({ granted: true, canAskAgain: true });
  return { mediaPickers: { camera: { launch: jest.fn(), readPermission: granted } }, findLostPhoto: jest.fn() };
});

let form: FormInstance;
const blank = {};

function Report({ keeps }: { keeps?: false }) {
  const own = useScreenForm<Record<string, unknown>>({ initialValues: blank, keeps, asksToLeave: false });
  useEffect(() => void (form = own), [own]);
  return (
    <Form form={own}>
      <FieldImageWall name="photos" sourceType="camera" mediaType="image" />
    </Form>
  );
}
const routes = { index: () => null, Report, Secret: () => <Report keeps={false} /> };

/** The form goes while the camera has yet to answer, as when the system ends the app. It hands over the photo at the next start. */
async function takePhotoAndLoseApp(path: '/Report' | '/Secret') {
  await draw(routes);
  await settle(() => router.push(path));
  await settle(() => form.change('note', '漏油'), 3000);
  jest.mocked(mediaPickers.camera.launch).mockReturnValue(new Promise(() => {}));
  await settle(() => fireEvent.press(screen.getByLabelText('添加附件')));
  await settle(() => router.back());
  jest.mocked(findLostPhoto).mockResolvedValueOnce({ uri: 'file:///taken.jpg', type: 'image/jpeg' });
  const notes = await readPhotoNotes();
  await settle(() => void takeUpPhotos(notes).catch(noop));
}

const toasts: unknown[] = [];
messageEmitter.subscribe(event => event.type === 'show' && toasts.push(event.payload.text));
beforeEach(() => {
  toasts.length = 0;
  jest
    .spyOn(Alert, 'alert')
    .mockImplementation((_title, _message, buttons) => buttons?.find(({ text }) => text === '继续填写')?.onPress?.());
});

test.each([
  ['before', 0],
  ['after', 60_000],
])('a photo that is stored %s its form is opened again joins what was typed there', async (_, outage) => {
  const stored = jest.mocked(putOSSObject).mockResolvedValue({ url: 'https://stored/1.jpg' });
  if (outage) stored.mockRejectedValueOnce(new Error('No network'));
  await takePhotoAndLoseApp('/Report');
  await settle(() => router.push('/Report'));
  await settle(undefined, outage);
  expect(form.getState().values).toEqual({ note: '漏油', photos: ['https://stored/1.jpg'] });
  expect([await readPhotoNotes(), toasts]).toEqual([[], []]);
});

test('a photo waits for whoever has taken it, though the next user opens the camera, who hears nothing of it', async () => {
  const stored = jest.mocked(putOSSObject).mockRejectedValue(new Error('No network'));
  await takePhotoAndLoseApp('/Report');
  const changeUser = (userNo: string) => {
    setLoginToken(userNo);
    queryClient.setQueryData(querySessionData.queryKey, session => ({ ...session!, userNo }));
  };
  await settle(() => changeUser('next'));
  stored.mockReset().mockResolvedValue({ url: 'https://stored/1.jpg' });
  const takeUp = async () => void takeUpPhotos(await readPhotoNotes());
  await settle(takeUp, 11 * 60_000);
  jest.mocked(mediaPickers.camera.launch).mockResolvedValue({ canceled: true, assets: null });
  await settle(() => void launchImagePicker({ sourceType: 'camera' }));
  expect([stored.mock.calls.length, toasts]).toEqual([0, []]);

  await settle(() => changeUser('demo'));
  await settle(takeUp);
  await settle(() => router.push('/Report'));
  expect(form.getState().values).toEqual({ note: '漏油', photos: ['https://stored/1.jpg'] });
});

test('the user hears of a photo whose form keeps nothing', async () => {
  await takePhotoAndLoseApp('/Secret');
  expect([await readPhotoNotes(), toasts]).toEqual([[], ['刚才拍摄的照片已丢失，请重新拍摄']]);
});

test('a photo that an earlier version has noted is found, until it is dropped', async () => {
  const note = { openedAt: 1, userNo: 'demo' };
  await AsyncStorage.setItem('photo-behind-camera', JSON.stringify(note));
  expect([await readPhotoNotes(), await readPhotoNotes()]).toEqual([[note], [note]]);
  await dropPhotoNote(note);
  expect(await readPhotoNotes()).toEqual([]);
});
