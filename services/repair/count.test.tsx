import { repairs } from '~/backend/world/flows/repairs';
import { holdFirst } from '~/core/testing/answerWith';
import { draw, settle } from '~/core/testing/draw';

import { loadRepairCount, repairModule, RepairTaskSelectors } from './slice';

test('a count that set out before a write does not bring the old number back', async () => {
  const store = await draw({ index: () => null }, { modules: [repairModule] });
  const load = () => settle(() => void store.dispatch(loadRepairCount('1000')));
  const shown = () => Number(RepairTaskSelectors.repairCount(store.getState()));
  await load();
  const before = shown();
  holdFirst('QueryRepairTotal', 2000);
  await load();
  repairs.add({ factoryId: '11000101' }, { author: 'demo', status: 'gzsl' });
  await load();
  expect(shown()).toBe(before + 1);
  await settle(undefined, 2000);
  expect(shown()).toBe(before + 1);
});
