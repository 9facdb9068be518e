import { meanBy } from 'es-toolkit';

import { cleanings } from '~/backend/world/flows/pvOrders';
import { findUser } from '~/backend/world/organisations';
import { stationsUnder } from '~/backend/world/solarStations';
import { call } from '~/core/api/call';
import { startLocalBackEnd } from '~/core/testing/localBackEnd';

import { deleteCleanTask, getCleanTaskEffectData, getCleanTaskItems, postHandleCleanTask, postNewCleanTask } from './clean/endpoints';
import { formatValues, parseValues } from './clean/record';
import { getAvailablePVReviewers } from './endpoints';

const backEnd = startLocalBackEnd();
beforeEach(() => backEnd.signIn('demonew'));

const orders = () => cleanings.list(findUser('demonew')!).map(({ record }) => record);
const at = (status: string) => orders().find(order => order.status === status)!;
const plan = (changes: object = {}) => ({
  epower: String(stationsUnder('1100')[0]!.id),
  cleaner: 'demonew',
  acceptor: 'demonew',
  ...changes,
});

it('writes a cleaning as data items, in the order of their first mention', () => {
  expect(formatValues({ epowerDisplay: '一号站', planTime: '2024-05-01', epower: 'S1', contact: null, contactDisplay: undefined })).toBe(
    '[{"dataitem":"epower","convertValue":"一号站","value":"S1"},{"dataitem":"planTime","value":"2024-05-01"},{"dataitem":"contact","value":null}]',
  );
});

it('gives back what was typed, and never the number of a deleted order', async () => {
  const content = 'a&b + 100%\n下一行';
  const [{ uuid: deleted }, count] = [at('10'), orders().length];
  await call(deleteCleanTask, deleted);
  await call(postNewCleanTask, plan({ content }));
  expect(orders()).toHaveLength(count);
  expect(orders()[0]?.uuid).not.toBe(deleted);
  expect(parseValues(await call(getCleanTaskItems, orders()[0]!.uuid))).toMatchObject({ content });
});

it.each([
  ['请选择验收人', () => call(postNewCleanTask, plan({ acceptor: '' }))],
  ['电站不存在', () => call(postNewCleanTask, plan({ epower: String(stationsUnder('1200')[0]!.id) }))],
  ['不能删除', () => call(deleteCleanTask, at('20').uuid)],
  ['已不在此环节', () => call(postHandleCleanTask, { uuid: at('20').uuid, values: {} })],
  [
    '不是当前环节的处理人',
    () => call(postNewCleanTask, plan({ cleaner: 'demo' })).then(() => call(postHandleCleanTask, { uuid: orders()[0]!.uuid, values: {} })),
  ],
])('refuses: %s', (reason, write) => expect(write()).rejects.toThrow(reason));

it('shows that a cleaning raised the efficiency, but not before it has ended', async () => {
  const { thePastSevenDays, theNextSevenDays } = await call(getCleanTaskEffectData, at('30').uuid);
  const [before = 0, after = 0] = [thePastSevenDays, theNextSevenDays].map(days => meanBy(days, ({ efficiency }) => Number(efficiency)));
  expect(after).toBeGreaterThan(before + 2);
  await expect(call(getCleanTaskEffectData, orders().find(({ items }) => !items.endTime)!.uuid)).rejects.toMatchObject({ code: 50082 });
});

it.each([
  ['demonew', 'PVCLEAN', 1],
  ['demonew', 'DEFECT', 7],
  ['demoincome', 'DEFECT', 0],
] as const)('%s has for %s %i reviewers', async (userNo, orderType, count) => {
  backEnd.signIn(userNo);
  expect(await call(getAvailablePVReviewers, orderType)).toHaveLength(count);
});
