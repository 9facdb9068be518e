import type { ReactNode } from 'react';
import { View } from 'react-native';

import { useSceneChange } from '~/core/device/secondTap';
import { Button } from '~/core/kit/Button';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';

export const CHART_PANEL_HEIGHT = 260;

/** Lies over the bottom of a list, with the chart of the row that was tapped. */
export function ChartPanel({ onClose, children }: { onClose: () => void; children: ReactNode }) {
  useSceneChange();
  const styles = useThemedStyles(panelStyles, []);
  return (
    <View style={styles.panel}>
      <Button type="clear" size="small" title="关闭" onPress={onClose} style={styles.close} />
      {children}
    </View>
  );
}

const panelStyles = styleFactory(theme => ({
  panel: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    height: CHART_PANEL_HEIGHT,
    paddingHorizontal: theme.h_spacing_sm,
    paddingBottom: theme.v_spacing_sm,
    borderTopLeftRadius: theme.radius_lg,
    borderTopRightRadius: theme.radius_lg,
    backgroundColor: theme.fill_body,
  },
  close: { alignSelf: 'flex-end' },
}));
