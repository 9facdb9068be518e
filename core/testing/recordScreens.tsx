// For tests of the screens of records: what a user does there, and what comes of it.
import { fireEvent, screen } from 'expo-router/testing-library';
import { Text } from 'react-native';

import type { Fault } from '~/backend/faults';
import { messageEmitter } from '~/core/kit/Messager';
import { useNavigation } from '~/core/navigation/navigation';

import { calls, settle } from './draw';

/** The outcomes that this test has shown, without the toasts of progress. */
export const toasts: unknown[] = [];
let stop: () => void;
beforeEach(() => {
  toasts.length = 0;
  stop = messageEmitter.subscribe(event => event.type === 'show' && event.payload.type !== 'loading' && toasts.push(event.payload.text));
});
afterEach(() => stop());

export const fail = (fault: Fault) =>
  fetch('/_relay/faults', { method: 'POST', headers: { 'content-type': 'application/json' }, body: JSON.stringify(fault) });

export const press = (name: string | RegExp) => settle(() => fireEvent.press(screen.getAllByText(name).at(-1)!), 700);

/** Leaves the field, which then shows what the form holds. */
export async function type(label: string, text: string) {
  await settle(() => fireEvent.changeText(screen.getByLabelText(label), text));
  await settle(() => fireEvent(screen.getByLabelText(label), 'blur'));
}

/** The JSON bodies of the calls to a path. */
export const sentTo = (path: string) =>
  calls.sent.filter(line => line.includes(path)).map(line => JSON.parse(line.slice(line.indexOf('{'))));

/** A first screen, whose text "open" leads to the one under test. */
export const openerOf = (route: string, params?: object) =>
  function Opener() {
    const { navigate } = useNavigation();
    return <Text onPress={() => navigate(route, params)}>open</Text>;
  };
