import { notifyError } from '~/core/kit/errorNotice';
import { createStateView } from '~/core/state/StateView';

import { Fallback, FallbackResponse } from './Fallback';

export const StateView = createStateView(
  ({ pending, error, text, onRetry }) => (
    <Fallback>
      <FallbackResponse isPending={pending} error={error} description={text} onRetry={onRetry} />
    </Fallback>
  ),
  notifyError,
);
