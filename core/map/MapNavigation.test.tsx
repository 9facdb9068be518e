import { router } from 'expo-router';
import { fireEvent, screen } from 'expo-router/testing-library';

import { openLink } from '~/core/device/openLink';
import { checkPermission } from '~/core/device/permissions';
import { getPosition } from '~/core/device/position';
import { stackLayout } from '~/core/navigation/layouts';
import { goBack, normalizeParams } from '~/core/navigation/navigation';
import locationReducer from '~/core/store/locationMiddleware';
import { draw, settle } from '~/core/testing/draw';

import { LocationCard } from './LocationCard';
import { MapNavigation, type MapNavigationParams } from './MapNavigation';

jest.mock('~/core/device/position', () => ({ getPosition: jest.fn() }));
jest.mock('~/core/device/openLink', () => ({ openLink: jest.fn(async () => {}) }));
jest.mock('~/core/device/permissions', () => ({ checkPermission: jest.fn() }));
jest.mock('~/core/device/WebView', () => ({ WebView: () => null }));

/** What the user allows. */
const allow = (...names: string[]) =>
  jest.mocked(checkPermission).mockImplementation(async name => (names.includes(name) ? 'granted' : 'denied'));
beforeEach(() => void allow('ACCESS_COARSE_LOCATION'));

const METRE = 1 / 111_194.9;
/** So many metres north of the phone, whose GPS position the provider puts 0.002087° to the south. */
const away = (metres: number) => ({ latitude: 31 - 0.002087 + metres * METRE, longitude: 120.004512 });
const places = [999.4, 999.6, 1049, 1_234_567].map(metres => ({ key: String(metres), title: `P${metres}`, coordinate: away(metres) }));

const Cards = () => places.map((item, at) => <LocationCard key={item.key} item={item} number={at + 1} />);

async function open(params: MapNavigationParams) {
  const routes = { _layout: stackLayout({}), index: Cards, MapNavigation };
  await draw(routes, { modules: [{ namespace: 'locaton', reducer: locationReducer, ofUser: false }] });
  await settle(() => router.push({ pathname: '/MapNavigation', params: normalizeParams(params) }));
}

test('the screen tells where the phone is, and cards how far away their places are', async () => {
  jest.mocked(getPosition).mockResolvedValue({ coords: { latitude: 31, longitude: 120 } } as never);
  await open({ data: places, initialIndex: 2 });
  screen.getByText('3.P1049');
  screen.getByText('距您1.0公里');
  await settle(goBack);
  for (const distance of ['999米', '1000米', '1.0公里', '1,234.6公里']) screen.getByText(`距您${distance}`);
});

test('the way leads to the place shown, in the coordinates of the map', async () => {
  await open({ data: [places[0]!, { ...places[1]!, address: '星湖街 1 号' }], initialIndex: 1 });
  await settle(() => fireEvent.press(screen.getByLabelText('导航')));
  const link = new URLSearchParams(jest.mocked(openLink).mock.calls[0]?.[0].split('?')[1]);
  expect([link.get('dname'), link.get('dev')]).toEqual(['星湖街 1 号', '0']);
});

test('there is no way to a place without a position, and no distance for a phone without one', async () => {
  allow();
  await open({ data: [{ key: 'a', title: 'A' }] });
  screen.getByText(' 位置未知');
  expect(screen.getByLabelText('导航')).toBeDisabled();
  await settle(goBack);
  expect(screen.queryByText(/距您/)).toBeNull();
});
