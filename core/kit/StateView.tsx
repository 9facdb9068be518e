/*
 * Fits the shared state view with Empty, whose loading prop takes `pending`.
 */
import { createStateView } from '~/core/state/StateView';

import { Empty } from './Empty';
import { notifyError } from './errorNotice';

export const StateView = createStateView(({ pending, ...props }) => <Empty {...props} loading={pending} />, notifyError);
