import {
  type ComponentType,
  createContext,
  type ReactNode,
  type Ref,
  use,
  useEffect,
  useImperativeHandle,
  useMemo,
  useReducer,
  useRef,
  useState,
} from 'react';
import { call } from 'typed-redux-saga';

import { useCatchUps } from '~/core/device/returns';
import { Empty } from '~/core/kit/Empty';
import { carryStatics } from '~/core/tools/carryStatics';
import { useChangeEffect, useFunc } from '~/core/tools/reactHooks';

import { useSagaTask } from './tasks';

export interface InitializeState<Data = unknown> {
  status: 'wait' | 'initializing' | 'refreshing' | 'success' | 'fail';
  /** A run has succeeded since the last reset. */
  initialized: boolean;
  /** The result of the last successful run. */
  data?: Data;
  loading: boolean;
  error?: unknown;
}

export interface InitializeApi {
  /** Runs again and keeps the data meanwhile; while a run is loading, only with `force`. */
  refresh(force?: boolean): void;
  /** Forgets the data and runs again. */
  reset(): void;
}

/** Returns the data or false for a failure, at once, later, or as a task. */
export type Init<Data> = () => Data | false | Promise<Data | false> | Generator<unknown, Data | false>;

type Event =
  | { type: 'initializing' | 'reset' }
  | { type: 'initialize_success'; payload: unknown }
  | { type: 'initialize_fail'; payload?: unknown };

const initialState: InitializeState<never> = { status: 'wait', initialized: false, loading: false };

function reduceInitialize<Data>(state: InitializeState<Data>, event: Event): InitializeState<Data> {
  switch (event.type) {
    case 'initializing':
      return { ...state, status: state.initialized ? 'refreshing' : 'initializing', loading: true };
    case 'initialize_success':
      return { status: 'success', initialized: true, data: event.payload as Data, loading: false };
    case 'initialize_fail':
      return { ...state, status: 'fail', loading: false, error: event.payload };
    case 'reset':
      return initialState;
  }
}

function* initialize<Data>(init: Init<Data> | undefined, apply: (event: Event) => void) {
  if (!init) return;
  apply({ type: 'initializing' });
  try {
    const payload = yield* call(init as () => Promise<Data | false>);
    apply(payload === false ? { type: 'initialize_fail' } : { type: 'initialize_success', payload });
  } catch (payload) {
    apply({ type: 'initialize_fail', payload });
  }
}

/** Loads what a screen needs before it can show anything, and anew after a pause. A new function alone starts no new run. */
export function useInitialize<Data>(init?: Init<Data>): [InitializeState<Data>, InitializeApi] {
  const [state, apply] = useReducer(reduceInitialize<Data>, initialState);
  const task = useSagaTask();
  const runs = useRef(0);

  const run = useFunc(() => {
    const current = ++runs.current;
    // A run that was replaced may still end before it is cancelled.
    task.run(initialize, init, event => {
      if (current === runs.current) apply(event);
    });
  });
  const [api] = useState<InitializeApi>(() => ({
    refresh: force => {
      if (force || !task.isRunning()) run();
    },
    reset: () => {
      apply({ type: 'reset' });
      run();
    },
  }));
  useEffect(run, [run]);
  useChangeEffect(() => api.refresh(), [useCatchUps()]);
  return [state, api];
}

const Context = createContext<[InitializeState, InitializeApi] | undefined>(undefined);

export function InitializeProvider({ state, api, children }: { state: InitializeState; api: InitializeApi; children: ReactNode }) {
  return <Context value={useMemo(() => [state, api], [state, api])}>{children}</Context>;
}

/** What the nearest enclosing `Initialize` or `withInitialize` loads. */
export function useWithInitialize<Data = unknown>() {
  const pair = use(Context);
  if (!pair) throw new Error("useWithInitialize should used in a nested component that's under withInitialize or Initialize");
  return pair as [InitializeState<Data>, InitializeApi];
}

type Render<Data> = (state: InitializeState<Data>, api: InitializeApi) => ReactNode;

export const renderFallback: Render<unknown> = ({ status, loading, error }, api) => {
  const isFailed = status === 'fail';
  return <Empty loading={loading} error={isFailed ? (error ?? '加载失败') : undefined} retry={isFailed} onRetry={api.reset} />;
};

interface InitializeProps<Data> {
  init?: Init<Data>;
  /** Draws the content once it can; the fallback stands in for nothing. */
  children?: Render<Data> | ReactNode;
  ref?: Ref<InitializeApi>;
}

export function Initialize<Data>({ init, children, ref }: InitializeProps<Data>) {
  const [state, api] = useInitialize(init);
  useImperativeHandle(ref, () => api, [api]);
  const content = typeof children === 'function' ? children(state, api) : undefined;
  return (
    <InitializeProvider state={state} api={api}>
      {content || renderFallback(state, api)}
    </InitializeProvider>
  );
}

/** Shows the screen once it is initialised, and until then the fallback. */
export const withInitialize =
  <Data,>(init: Init<Data>, options: { renderFallback?: Render<Data> } = {}) =>
  <Props extends object, Statics extends object>(Component: ComponentType<Props> & Statics) => {
    const Screen: ComponentType<Props> = Component;
    const fallback = options.renderFallback ?? renderFallback;
    function Initialized(props: Props) {
      const [state, api] = useInitialize(init);
      return (
        <InitializeProvider state={state} api={api}>
          {state.initialized ? <Screen {...props} /> : fallback(state, api)}
        </InitializeProvider>
      );
    }
    return Object.assign(carryStatics(Initialized, Component), { displayName: `Initialize-${Component.name || Component.displayName}` });
  };
