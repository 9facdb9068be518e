import { router } from 'expo-router';
import { Text } from 'react-native';
import { z } from 'zod';

import { notifyError } from '~/core/kit/errorNotice';
import { handOver, normalizeParams } from '~/core/navigation/navigation';
import { calls, draw, settle } from '~/core/testing/draw';
import { press, toasts } from '~/core/testing/recordScreens';

import { call } from './call';
import { endpoint } from './endpoint';
import { plain } from './takes';

const open = endpoint({ name: 'open', via: 'legacy', path: 'valve/open', acts: true, take: plain(z.unknown()) });

const Valve = () => <Text onPress={() => void call(open).catch(notifyError)}>打开</Text>;

const CLOSED = ['页面已关闭，请返回后重新打开'];

test.each<[opened: string, params: Record<string, string | undefined>, refusal: string[]]>([
  ['on what was handed over', normalizeParams(handOver({ id: '7' })), []],
  ['without parameters, under a heading', { title: '阀门' }, []],
  ['by an address', { id: '7' }, CLOSED],
  ['by an address that guesses at something handed over', { __unnormalize: '1', id: '7' }, CLOSED],
  ['from inside, in the way of an address', normalizeParams({ id: '7' }), CLOSED],
])('a screen that was opened %s', async (_, params, refusal) => {
  await draw({ index: () => null, Valve });
  await settle(() => router.push({ pathname: '/Valve', params }));
  await press('打开');
  expect(toasts.filter(text => CLOSED.includes(String(text)))).toEqual(refusal);
  expect(calls.sent.filter(line => line.includes('valve'))).toHaveLength(refusal.length ? 0 : 1);
});
