import type { ComponentProps } from 'react';
import { View } from 'react-native';

import { BlockTitle } from '~/services/energy-consumption/layout';

const place = { justifyContent: 'center', minHeight: 30, marginTop: 10, marginBottom: 4, paddingHorizontal: 12 } as const;

/** For pages whose pictures and charts reach the edges. */
export const SectionTitle = (props: ComponentProps<typeof BlockTitle>) => (
  <View style={place}>
    <BlockTitle {...props} />
  </View>
);
