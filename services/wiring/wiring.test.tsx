/*
 * Draws the list and the diagram screen together over the demo backend, with the wiring slice in
 * the store. Requests can be lost on purpose, and the diagram's page is fetched by the address
 * that the screen gives its web view.
 */
import '~/core/testing/listSizes';
import { fireEvent, screen } from 'expo-router/testing-library';

import { equipment } from '~/backend/world/equipment';
import { switchBreaker } from '~/backend/world/plant/breakers';
import { WebView } from '~/core/device/WebView';
import { CustomRefreshControl } from '~/core/kit/CustomRefreshControl';
import { useNavigation } from '~/core/navigation/navigation';
import { calls, draw, settle } from '~/core/testing/draw';

import { wiringModule } from './slice';
import { WiringDiagramScreen } from './WiringDiagramScreen';
import { WiringList } from './WiringList';

// Draws nothing, but its element still holds the props, from which the address of the page is
// read.
jest.mock('~/core/device/WebView', () => ({ WebView: () => null }));

function List() {
  const { navigate } = useNavigation();
  return <WiringList orgNo="110001" onPress={({ id }) => navigate('WiringDiagram', { id })} />;
}

const open = (lost?: string[]) => draw({ index: List, WiringDiagram: WiringDiagramScreen }, { modules: [wiringModule], lost });
const pull = () => screen.UNSAFE_getByType(CustomRefreshControl).props.onRefresh();
const ENDPOINT = 'mobileWorkService';

test('a failed list waits for a pull, and two pulls are one request', async () => {
  await open([ENDPOINT]);
  // Requests get through again, yet 20 s later the error must still stand: the list doesn't retry
  // by itself.
  calls.lost = [];
  await settle(undefined, 20_000);
  expect(screen.getByText('下拉重新加载')).toBeTruthy();

  // The first pull marks the entry as pending before it calls, so the second one ends there.
  await settle(() => [pull(), pull()], 500);
  expect(calls.sent.filter(line => line.includes(ENDPOINT))).toHaveLength(1);
  expect(screen.getAllByText(/^恒润食品配电房 .*图$/)).toHaveLength(4);
});

test('a tile opens the page of its diagram, which shows the breakers as they stand', async () => {
  await open();
  await settle(() => fireEvent.press(screen.getByText(/主接线图/)));
  const page = async () => (await fetch(screen.UNSAFE_getByType(WebView).props.source.uri)).text();
  expect(await page()).not.toContain('<em>分</em>');
  // The address stays the same; only the breaker's position differs between the two fetches.
  switchBreaker(equipment().get(11000107)!, false);
  expect(await page()).toMatch(/1P1 [^<]+<\/b>\s*<em>分<\/em>\s*<span>0\.0 A/);
});
