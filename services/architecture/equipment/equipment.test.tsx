import '~/core/testing/listSizes';
import { router } from 'expo-router';
import { fireEvent, screen } from 'expo-router/testing-library';

import { unitOfOrg } from '~/backend/world/energyUnits';
import { AuthActions } from '~/core/login/auth';
import { stackLayout } from '~/core/navigation/layouts';
import { PickList } from '~/core/pick/PickList';
import { calls, draw, settle } from '~/core/testing/draw';
import { servicesModule } from '~/services/registry/slice';

import { architectureModule } from '../slice';
import { EquipmentRecord } from './EquipmentRecord';

const pagesAsked = () =>
  calls.sent
    .filter(line => line.includes('ENBuild/standingbook'))
    .map(line => JSON.parse(line.slice(line.indexOf('{'))))
    .map(({ dwbm, start }) => [dwbm, start]);

async function tap(text: string) {
  await settle(() => fireEvent.press(screen.getAllByText(text).at(-1)!));
  await settle();
}

it("a building's standing book counts its pages from 1, and starts anew for another unit", async () => {
  const [first, second] = [unitOfOrg('110006')!, unitOfOrg('110007')!];
  const routes = { _layout: stackLayout({}), index: () => null, EquipmentRecord, PickList };
  const store = await draw(routes, { modules: [architectureModule, servicesModule] });
  const appInfo = [{ AppCode: '/buildStandingbook/index1.htm', AppName: '', Remark: '' }];
  store.dispatch(AuthActions.loggedIn({ loginToken: '', user: store.getState().auth.user!, appInfo }));
  await settle(() => router.push('/EquipmentRecord'));
  await settle();
  await settle();
  expect(pagesAsked().slice(0, 2)).toEqual([
    [first.id, 1],
    [first.id, 2],
  ]);
  expect(screen.getAllByText('SB001')).toHaveLength(1);

  await tap(first.name);
  calls.sent.length = 0;
  await tap(second.name);
  expect(pagesAsked()[0]).toEqual([second.id, 1]);
});
