import { Button } from '~/core/kit/Button';
import { useTheme } from '~/core/kit/ThemeProvider';
import { useNavigation } from '~/core/navigation/navigation';

import { useAfterUploads } from './useAfterUploads';

/** Leads from a report back to its task, whose form holds all that was entered. */
export function DoneButton() {
  const { goBack, isFocused } = useNavigation();
  const [finish, isWaiting] = useAfterUploads(() => isFocused() && goBack());
  return <Button title="完成" loading={isWaiting} onPress={() => void finish()} style={{ margin: useTheme().h_spacing_lg }} />;
}
