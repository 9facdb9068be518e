import { Button } from '~/core/kit/Button';
import { SafeAreaView } from '~/core/kit/SafeAreaView';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';

interface Action {
  title: string;
  enabled: boolean;
  onPress: () => unknown;
  hidden?: boolean;
}

/** The steps below a tab of a record. One that is not open now stays in its place. */
export function ActionBar({ actions }: { actions: readonly Action[] }) {
  const styles = useThemedStyles(barStyles, []);
  return (
    <SafeAreaView style={styles.bar}>
      {actions.map(
        ({ title, enabled, onPress, hidden }) =>
          !hidden && <Button key={title} title={title} disabled={!enabled} style={styles.button} onPress={() => void onPress()} />,
      )}
    </SafeAreaView>
  );
}

const barStyles = styleFactory(theme => ({
  bar: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: theme.h_spacing_sm,
    padding: theme.h_spacing_md,
    borderTopWidth: theme.border_width_sm,
    borderColor: theme.border_color_base,
    backgroundColor: theme.fill_base,
  },
  button: { flexGrow: 1, flexBasis: '21%', paddingHorizontal: 0 },
}));
