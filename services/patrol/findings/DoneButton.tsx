import { Button } from '~/core/kit/Button';
import { useTheme } from '~/core/kit/ThemeProvider';
import { useNavigation } from '~/core/navigation/navigation';

/** Leads from a report back to its task, whose form holds all that was entered. */
export function DoneButton() {
  const { goBack, isFocused } = useNavigation();
  return <Button title="完成" onPress={() => isFocused() && goBack()} style={{ margin: useTheme().h_spacing_lg }} />;
}
