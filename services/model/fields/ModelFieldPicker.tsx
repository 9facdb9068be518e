import { memo } from 'react';
import { Text } from 'react-native';

import { FieldInputItem } from '~/core/form/FieldInputItem';
import { Picker } from '~/core/form/Picker';
import { notifyError } from '~/core/kit/errorNotice';
import { Messager } from '~/core/kit/Messager';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { useNavigation } from '~/core/navigation/navigation';
import { usePickList } from '~/core/pick/usePickList';
import { useOneAtATime } from '~/core/state/useOneAtATime';

import type { DynaComponent } from '../faceRoot';
import { useDisplayFieldValue, useFieldPending, useModelField } from '../form/fieldHooks';
import { CancelError } from '../form/ModelActionExecutor';

export const ModelFieldPicker = memo(function ModelFieldPicker({ component }: { component: DynaComponent }) {
  const styles = useThemedStyles(pickerStyles, []);
  const { field, visible, editable, row } = useModelField(component);
  const text = useDisplayFieldValue(component);
  const isPending = useFieldPending(component.name);
  const pickList = usePickList();
  const { isFocused } = useNavigation();

  const [open, isOpening] = useOneAtATime(async () => {
    try {
      const data = await field.getSelectItems();
      if (!isFocused()) return;
      if (!data) return void Messager.info('无可选项');
      const title = row.label ? `选择${row.label}` : undefined;
      pickList({ data, title, titleExtractor: ({ name }) => name ?? '', onFinish: ([item]) => field.selectValue(item) });
    } catch (error) {
      if (!(error instanceof CancelError)) notifyError(error);
    }
  });

  if (!visible) return null;
  return (
    <FieldInputItem {...row} contentInline>
      {() => (
        <>
          <Picker value={text} isPending={isPending || isOpening} disabled={!editable} style={styles.box} onPress={() => void open()} />
          {component.unit ? <Text style={styles.unit}>{component.unit}</Text> : null}
        </>
      )}
    </FieldInputItem>
  );
});

const pickerStyles = styleFactory(theme => ({
  box: { flex: 1 },
  unit: { marginStart: theme.h_spacing_sm, fontSize: theme.font_size_base, color: theme.color_text_secondary },
}));
