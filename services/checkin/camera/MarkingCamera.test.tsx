import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useImperativeHandle } from 'react';

import { watchAcceleration } from '~/core/device/motion';
import { discardPicture, turnPicture } from '~/core/device/pictureFiles';
import { snapshotFile } from '~/core/device/snapshot';
import { StillCamera, type StillCameraProps } from '~/core/device/StillCamera';
import { Messager } from '~/core/kit/Messager';

import { Mark } from './Mark';
import { MarkingCamera } from './MarkingCamera';

jest.mock('~/core/device/CodeCamera');
jest.mock('~/core/device/StillCamera', () => ({ StillCamera: jest.fn() }));
jest.mock('~/core/device/motion', () => ({ watchAcceleration: jest.fn() }));
jest.mock('~/core/device/snapshot', () => ({ snapshotFile: jest.fn(async () => 'snapshot') }));
jest.mock('~/core/device/pictureFiles', () => ({ discardPicture: jest.fn(), turnPicture: jest.fn(async () => 'turned') }));

const takePicture = jest.fn(async () => 'picture');
const onConfirm = jest.fn();
const onCancel = jest.fn();
let sensor: Parameters<typeof watchAcceleration>[1] | undefined;

/** Turned clockwise by so many degrees. */
const hold = (degrees: number, z = 0) =>
  act(() => sensor?.({ x: Math.sin((degrees * Math.PI) / 180), y: -Math.cos((degrees * Math.PI) / 180), z }));
const pressTwice = (name: string) => {
  const button = screen.getByRole('button', { name });
  return act(async () => [1, 2].forEach(() => fireEvent.press(button)));
};
async function shoot() {
  await pressTwice('拍照');
  fireEvent(screen.getByLabelText('照片'), 'load');
}

function Camera({ ref }: StillCameraProps) {
  useImperativeHandle(ref, () => ({ takePicture }));
  return null;
}

beforeEach(async () => {
  jest.clearAllMocks();
  jest.mocked(StillCamera).mockImplementation(props => <Camera {...props} />);
  jest.mocked(watchAcceleration).mockImplementation((_, listener) => {
    sensor = listener;
    return () => (sensor = undefined);
  });
  render(
    <MarkingCamera onCancel={onCancel} onConfirm={onConfirm}>
      <Mark testID="mark" left top={24} />
    </MarkingCamera>,
  );
  await act(async () => fireEvent(screen.UNSAFE_getByType(Camera), 'ready'));
  fireEvent(screen.getByTestId('mark'), 'layout', { nativeEvent: { layout: { width: 100, height: 60 } } });
});

test.each([
  [45, 0, { left: 16, top: 24 }, 0, undefined],
  [316, 0, { left: 16, top: 24 }, 0, undefined],
  [90, 3, { left: 16, top: 24 }, 0, undefined],
  [46, 0, { bottom: 16, left: 24 }, 270, 90],
  [135, 0, { bottom: 16, left: 24 }, 270, 90],
  [225, 0, { right: 16, bottom: 24 }, 180, 180],
  [226, 0, { top: 16, right: 24 }, 90, -90],
  [315, 0, { top: 16, right: 24 }, 90, -90],
])('held at %d° (%d flat) the mark stands at %j, turned by %d°, and the photo is turned by %s°', async (angle, z, corner, turn, back) => {
  hold(angle, z);
  await shoot();
  hold(angle + 90);
  const [translateX, translateY] = turn % 180 ? [20, -20] : [expect.closeTo(0), expect.closeTo(0)];
  expect(screen.getByTestId('mark')).toHaveStyle(corner);
  expect(screen.getByTestId('mark').props.style[0].transform).toEqual([{ rotate: `${turn}deg` }, { translateX }, { translateY }]);

  await pressTwice('确认');
  await pressTwice('确认');
  screen.unmount();
  expect(takePicture).toHaveBeenCalledTimes(1);
  expect(jest.mocked(turnPicture).mock.calls).toEqual(back ? [['snapshot', back]] : []);
  expect(onConfirm.mock.calls).toEqual([[{ uri: back ? 'turned' : 'snapshot', mimeType: 'image/jpg' }]]);
  expect(jest.mocked(discardPicture).mock.calls.flat()).toEqual(back ? ['snapshot', 'picture'] : ['picture']);
});

test('a picture that could not be saved stays, until it is dropped for another', async () => {
  const toast = jest.spyOn(Messager, 'error');
  jest.mocked(snapshotFile).mockRejectedValueOnce(new Error('No room'));
  await shoot();
  await pressTwice('确认');
  expect(toast.mock.calls).toEqual([['保存照片失败']]);
  screen.getByLabelText('照片');

  fireEvent.press(screen.getByText('取消'));
  expect(discardPicture).toHaveBeenCalledWith('picture');
  hold(180);
  expect(screen.getByTestId('mark')).toHaveStyle({ right: 16, bottom: 24 });
  expect([onCancel, onConfirm].flatMap(({ mock }) => mock.calls)).toEqual([]);
});
