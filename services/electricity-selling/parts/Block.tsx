import type { ReactNode } from 'react';
import { View } from 'react-native';

import { useTheme } from '~/core/kit/ThemeProvider';

import { SectionTitle } from './SectionTitle';

/** A card of a screen under its title. */
export function Block({ title, titleExtra, children }: { title: string; titleExtra?: string; children: ReactNode }) {
  const theme = useTheme();
  return (
    <View style={{ marginBottom: theme.v_spacing_sm, backgroundColor: theme.fill_base }}>
      <SectionTitle extra={titleExtra}>{title}</SectionTitle>
      {children}
    </View>
  );
}
