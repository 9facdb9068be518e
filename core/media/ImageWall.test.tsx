/*
 * Tests the wall of attachments in a rendered router, with picking and uploading mocked so that
 * each test decides when and how an upload ends. The first tests give the wall an owner that keeps
 * the list in state; the last group mounts it as a form field that leaves and comes back while
 * uploads run.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { renderRouter } from 'expo-router/testing-library';
import { useState } from 'react';

import { FormReadOnlyContext } from '~/core/form/ControlProvider';
import { createForm } from '~/core/form/createForm';
import { Form } from '~/core/form/Form';
import { QueryProvider } from '~/core/query/queryClient';

import { FieldImageWall } from './FieldImageWall';
import { ImageWall, type ImageWallProps } from './ImageWall';
import type { ImagePickResult } from './pickImage';

const mockPick = jest.fn<Promise<ImagePickResult>, [{ maxLength?: number }]>();
/** Ends an upload: it has failed unless there is an address. */
const mockSent: ((url?: string) => void)[] = [];

// Jest lifts these calls above the imports, and lets a factory refer to variables of the file when
// their names begin with "mock". The arrow reads mockPick only when it is called, by which time it
// is set.
jest.mock('./pickImage', () => ({ pickImage: (options: object) => mockPick(options) }));
jest.mock('./putOSSObject', () => ({
  // A promise runs its executor at once, so the closers are stored in the order in which the
  // uploads began.
  putOSSObject: () => new Promise((resolve, reject) => mockSent.push(url => (url ? resolve({ url }) : reject(new Error('No connection'))))),
}));

const image = (name: string) => ({
  path: `file:///${name}.jpg`,
  filename: `${name}.jpg`,
  mime: 'image/jpeg',
  width: 1,
  height: 1,
  size: 1,
});
const toAddresses: ImageWallProps<string>['onItemAdd'] = ({ sources }) => sources.map(({ uri = '' }) => uri);

let data: readonly string[] | null | undefined;

/**
 * Mounts the wall under an owner that keeps its list. The props follow the defaults, so a test can
 * replace either handler; data comes last, so the wall shows what is in the state and not the
 * first list.
 */
function show(props: ImageWallProps<string>, readOnly = false) {
  const Owner = () => {
    const [list, setList] = useState(props.data);
    // Copied out at each drawing, for the tests to read what the owner holds.
    data = list;
    return (
      <QueryProvider>
        <FormReadOnlyContext value={readOnly}>
          <ImageWall onItemAdd={toAddresses} onDataChange={setList} {...props} data={list} />
        </FormReadOnlyContext>
      </QueryProvider>
    );
  };
  // The gallery is an empty screen here: the path alone tells that it was opened.
  return renderRouter({ index: Owner, CommonGallery: () => null });
}

/**
 * Needs fake timers. Promises that settle within these 50 ms, and the drawings they cause, are
 * done before the next check.
 */
const wait = () => act(() => jest.advanceTimersByTimeAsync(50));
const press = async (label: string) => {
  fireEvent.press(screen.getByLabelText(label));
  await wait();
};

beforeEach(() => {
  // The array outlives each test; emptied, its index 0 is again the first upload of the test.
  mockSent.length = 0;
  mockPick.mockReset().mockResolvedValue({ type: 'picked', images: [image('new')] });
});

test.each([
  ['end', ['b.jpg', 'new.jpg']],
  ['start', ['new.jpg', 'b.jpg']],
] as const)('a picture removed during an upload stays away, and the new one joins at the %s', async (addItemPosition, expected) => {
  show({ data: ['a.jpg', 'b.jpg'], addItemPosition, maxLength: 4 });
  await press('添加附件');
  // Two of the four places are taken, which leaves 4 - 2 = 2 to pick.
  expect(mockPick).toHaveBeenCalledWith(expect.objectContaining({ maxLength: 2 }));
  // The upload is still running. Its photo must join the list that this leaves, not the one from
  // when it was picked.
  await press('删除附件1');
  expect(data).toEqual(['b.jpg']);
  mockSent[0]?.('new.jpg');
  await wait();
  expect(data).toEqual(expected);
});

test('a wall is full with what is still on its way', async () => {
  show({ data: ['a.jpg'], maxLength: 2 });
  await press('添加附件');
  // One picture and one upload make two, which is maxLength. Cancelling brings the count back to
  // one, and the tile returns.
  expect(screen.queryByLabelText('添加附件')).toBeNull();
  await press('取消上传');
  expect(screen.getByLabelText('添加附件')).toBeTruthy();
  expect(data).toEqual(['a.jpg']);
});

test('an owner may refuse a change, and is asked again', async () => {
  const onDataChange = jest.fn();
  show({ data: ['a.jpg', 'b.jpg'], onDataChange });
  await press('删除附件1');
  await press('删除附件1');
  // The owner's list stays as it was, so the wall has to return to it after the first press.
  // Otherwise the second would find 'b.jpg' where 'a.jpg' was drawn, and ask for nothing.
  expect(onDataChange.mock.calls).toEqual([[['b.jpg']], [['b.jpg']]]);
});

test('handlers may take over adding, removing and opening', async () => {
  const prevent = jest.fn(event => event.preventDefault());
  const at = show({ data: ['a.jpg'], onItemAdd: prevent, onItemRemove: prevent, onItemPress: prevent });
  await press('删除附件1');
  await press('附件1');
  await press('添加附件');
  mockSent[0]?.('new.jpg');
  await wait();
  expect(data).toEqual(['a.jpg']);
  // In the order of the presses: removing would leave an empty list, opening has no nextData, and
  // adding offers the new source at the end.
  expect(prevent.mock.calls.map(([{ nextData }]) => nextData)).toEqual([
    [],
    undefined,
    ['a.jpg', { filename: 'new.jpg', mime: 'image/jpeg', uri: 'new.jpg' }],
  ]);
  expect(at.getPathname()).toBe('/');
});

test('a form that may only be read shows neither crosses nor a place to add, but opens its pictures', async () => {
  const at = show({ data: ['a.jpg'] }, true);
  expect(screen.queryByLabelText('添加附件')).toBeNull();
  expect(screen.queryByLabelText('删除附件1')).toBeNull();
  await press('附件1');
  expect(at.getPathname()).toBe('/CommonGallery');
});

describe('the wall of a field that goes and comes back', () => {
  const onSubmit = jest.fn();
  let form: ReturnType<typeof createForm>;
  let setShown: (isShown: boolean) => void;

  const turn = async (isShown: boolean) => {
    act(() => setShown(isShown));
    await wait();
  };
  // The number counts the uploads of a test from 0, retries included; without an address the
  // upload fails.
  const end = async (upload: number, url?: string) => {
    mockSent[upload]?.(url);
    await wait();
  };

  beforeEach(() => {
    // Created outside the component, so the form lives on while the field is away.
    form = createForm({ onSubmit });
    const Owner = () => {
      const [isShown, set] = useState(true);
      setShown = set;
      return (
        <QueryProvider>
          <Form form={form}>{isShown && <FieldImageWall name="photos" />}</Form>
        </QueryProvider>
      );
    };
    renderRouter({ index: Owner });
  });

  test('each photo joins the list as it stands when it arrives', async () => {
    await press('添加附件');
    await turn(false);
    await turn(true);
    await press('添加附件');
    await end(1, 'b.jpg');
    // The first upload began on a wall that is gone by now. It ends last, so its photo stands
    // last.
    await end(0, 'a.jpg');
    expect(form.getState().values).toEqual({ photos: ['b.jpg', 'a.jpg'] });
  });

  test('nothing is saved without a photo that has failed, and that can be sent again', async () => {
    await press('添加附件');
    await press('添加附件');
    await end(1);
    // Kept rather than awaited, as the first upload has yet to end. The expectation is attached at
    // once, so a rejection that comes early finds its handler.
    const refusal = expect(form.submit()).rejects.toThrow('有附件未能上传');
    await turn(false);
    await end(0, 'a.jpg');
    await refusal;
    expect(onSubmit).not.toHaveBeenCalled();
    await turn(true);
    await press('重试上传');
    // Sending again is a third upload, hence the index 2.
    await end(2, 'b.jpg');
    expect(form.getState().values).toEqual({ photos: ['a.jpg', 'b.jpg'] });
  });

  test('a photo is not lost to an earlier one that was cancelled', async () => {
    await press('添加附件');
    await press('取消上传');
    await turn(false);
    await turn(true);
    await press('添加附件');
    // The late answer for the cancelled photo: it must neither enter the list nor use up the place
    // of the second one.
    await end(0, 'a.jpg');
    await end(1, 'b.jpg');
    expect(form.getState().values).toEqual({ photos: ['b.jpg'] });
  });
});
