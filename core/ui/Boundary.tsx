import { QueryErrorResetBoundary, useQueryClient, useQueryErrorResetBoundary } from '@tanstack/react-query';
import { Component, Suspense, type ReactNode } from 'react';

import { useConstant } from '~/core/tools/reactHooks';

import { executeFunctional } from './executeFunctional';
import { Fallback, FallbackResponse } from './Fallback';

export type FallbackRecord = { type: 'suspense' } | { type: 'error'; error: unknown; reset: () => void };

type Drawn<State> = ReactNode | ((state: State) => ReactNode);

export interface BoundaryProps {
  /** A function draws all states, unless a fallback is given. */
  children?: ReactNode | ((state: { type: 'content' } | FallbackRecord) => ReactNode);
  fallback?: Drawn<FallbackRecord>;
  errorFallback?: Drawn<FallbackRecord>;
  suspenseFallback?: Drawn<FallbackRecord>;
  /** A change among these values while a failure shows tries again. */
  resetOn?: readonly unknown[];
  onReset?: () => void;
  onCaught?: () => void;
  ref?: React.Ref<Boundary>;
}

interface BoundaryState {
  caught: boolean;
  error: unknown;
}

const calm: BoundaryState = { caught: false, error: undefined };

const differ = (next: readonly unknown[], previous: readonly unknown[] = []) =>
  next.length !== previous.length || next.some((value, at) => !Object.is(value, previous[at]));

/** A component, so that a function is called only when its state comes, and a boundary catches what it throws. */
const Draw = <State,>({ how, state }: { how: Drawn<State>; state: State }) => executeFunctional(how, state);

/** Shows a spinner while something below waits for its data, and a failure with a way to try again. */
export class Boundary extends Component<BoundaryProps, BoundaryState> {
  override state = calm;

  static getDerivedStateFromError = (error: unknown): BoundaryState => ({ caught: true, error });

  reset = () => {
    if (!this.state.caught) return;
    this.setState(calm);
    this.props.onReset?.();
  };

  override componentDidCatch() {
    this.props.onCaught?.();
  }

  override componentDidUpdate(previous: BoundaryProps, { caught }: BoundaryState) {
    const { resetOn } = this.props;
    if (this.state.caught && caught && resetOn && differ(resetOn, previous.resetOn)) this.reset();
  }

  override render() {
    const { children } = this.props;
    const { fallback = typeof children === 'function' ? children : DefaultFallback } = this.props;
    const { errorFallback = fallback, suspenseFallback = fallback } = this.props;
    const { caught, error } = this.state;
    if (caught) return <Draw how={errorFallback} state={{ type: 'error', error, reset: this.reset }} />;
    return (
      <Suspense fallback={<Draw how={suspenseFallback} state={{ type: 'suspense' }} />}>
        <Draw how={children} state={{ type: 'content' }} />
      </Suspense>
    );
  }
}

export const DefaultFallback = (state: FallbackRecord) => (
  <Fallback>
    {state.type === 'suspense' ? (
      <FallbackResponse isPending />
    ) : (
      <FallbackResponse variant="error" error={state.error} onRetry={state.reset} />
    )}
  </Fallback>
);

function QueryBoundary({ onReset, ...props }: Omit<BoundaryProps, 'onCaught'>) {
  const client = useQueryClient();
  const { reset } = useQueryErrorResetBoundary();
  useConstant(reset);
  const forget = () =>
    client.removeQueries({ type: 'inactive', predicate: ({ state }) => state.status === 'error' && state.data === undefined });
  return (
    <Boundary
      onCaught={forget}
      onReset={() => {
        reset();
        onReset?.();
      }}
      {...props}
    />
  );
}

/**
 * A boundary whose reset also lets the failed queries below run again. They do so as well when it is opened anew, or gets back to one of
 * them: else the former failure would show, and nothing would be asked.
 */
export const BoundaryWithQueryErrorReset = (props: Omit<BoundaryProps, 'onCaught'>) => (
  <QueryErrorResetBoundary>
    <QueryBoundary {...props} />
  </QueryErrorResetBoundary>
);
