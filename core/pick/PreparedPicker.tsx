import { Stack } from 'expo-router';
import type { ReactNode } from 'react';

import { Empty } from '~/core/kit/Empty';
import { useNavigation } from '~/core/navigation/navigation';
import { useHandedParams } from '~/core/navigation/params';
import { useInitialize, type Init } from '~/core/store/Initialize';

import { useComplete } from './pickerAnswer';

interface Preparation {
  title?: string;
  /** Runs before the picker shows. What it gives, or hands to the function it gets, is laid over the options. */
  initializer?: (setParams: (partial: object) => void) => unknown;
  /** The picker shows meanwhile. */
  initialized?: boolean;
}

/** Reads what a picker was opened with, and prepares it where its caller asked for that. */
export function PreparedPicker<Options extends Preparation, Result extends { type: 'Picked' }>({
  title,
  children,
}: {
  /** In the header unless the options name another. */
  title: string;
  children: (options: Options, complete: (result: Result) => void) => ReactNode;
}) {
  // Whoever waits for an answer gets one also when the preparation is left.
  const complete = useComplete<Result>();
  const { setParams } = useNavigation();
  const given = useHandedParams<Options>() ?? ({} as Options);
  const { initializer, initialized } = given;
  const [{ status, initialized: isPrepared, data, error }, { reset }] = useInitialize(
    initializer && ((() => initializer(setParams)) as Init<Partial<Options>>),
  );
  const options = { ...given, ...data };
  const isFailed = status === 'fail';
  return (
    <>
      <Stack.Screen options={{ title: options.title ?? title }} />
      {!initializer || initialized || isPrepared ? (
        children(options, complete)
      ) : (
        <Empty title={isFailed ? '初始化失败' : '初始化中'} loading={!isFailed} error={isFailed ? error : undefined} onRetry={reset} />
      )}
    </>
  );
}
