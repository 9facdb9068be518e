import { View, type ViewProps } from 'react-native';

import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';

/** The tags above a list. */
export const TagBar = ({ children }: Pick<ViewProps, 'children'>) => <View style={useThemedStyles(barStyles, []).bar}>{children}</View>;

const barStyles = styleFactory(theme => ({
  bar: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: theme.h_spacing_sm,
    padding: theme.h_spacing_md,
    borderBottomWidth: theme.border_width_sm,
    borderColor: theme.border_color_base,
    backgroundColor: theme.fill_base,
  },
}));
