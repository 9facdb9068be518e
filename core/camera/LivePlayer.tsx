import { ActivityIndicator } from 'react-native';

import { late } from '~/core/state/late';

/** Plays a camera's stream at once, fitted into the box around it. */
export const LivePlayer = late(() => import('./LiveVideo'), <ActivityIndicator color="white" style={{ flex: 1 }} />);
