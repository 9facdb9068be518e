import { useLocalSearchParams, useNavigation } from 'expo-router';
import { useState } from 'react';

import { useFunc } from '~/core/tools/reactHooks';

import { getFirstParamValue } from './params';

type Read<Value> = (text: string | undefined) => Value;
type Parser<Value> = Read<Value> | { parser: Read<Value>; formatter: (value: Value) => string };
type State<Value> = [value: Value, set: (value: Value) => void];

/** A state that lives in one parameter of the route, so that a link can set it. It is read anew only when the parameter changes. */
export function useSearchParamState(name: string): State<string | undefined>;
export function useSearchParamState<Value>(name: string, parser: Parser<Value>): State<Value>;
export function useSearchParamState<Value>(name: string, given: Parser<Value> = text => text as Value): State<Value> {
  const { parser, formatter } = typeof given === 'function' ? { parser: given, formatter: (value: Value) => value } : given;
  const text = getFirstParamValue(useLocalSearchParams()[name]);
  const navigation = useNavigation<{ setParams(params: object): void }>();

  const [kept, keep] = useState(() => ({ text, value: parser(text) }));
  const read = kept.text === text ? kept : { text, value: parser(text) };
  if (read !== kept) keep(read);

  return [read.value, useFunc(value => navigation.setParams({ [name]: formatter(value) }))];
}
