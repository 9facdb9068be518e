import { TextInput, View } from 'react-native';

import { FieldOrgPickerMultiple, type FieldOrgPickerMultipleProps, type OrganizationFieldValue } from '~/core/fields/FieldOrgPicker';
import { useFormInstance } from '~/core/form/Form';
import { useFieldValue } from '~/core/form/useFormValue';
import { styleFactory, useTheme, useThemedStyles } from '~/core/kit/ThemeProvider';
import { kindList } from '~/core/people/kinds';
import { isOrg } from '~/core/people/organizationKey';
import type { TransformRow } from '~/core/people/usePickOrganization';
import { PickerField, type PickerFieldProps } from '~/core/pick/PickerField';

import { textOf } from '../model/names';
import { useSafeProductionFactory } from '../units/units';
import { usePickNames } from './usePickNames';

/** Keeps a picker to the units that the user may act for. */
function useOwnUnits() {
  const [units, isLoading, load] = useSafeProductionFactory();
  const transform: TransformRow = ({ data }, parent) =>
    !data?.parent || !parent || data.type !== 'O' || units.some(({ value }) => isOrg(data) && value === data.orgNo);
  return () => {
    if (units.length === 0 && !isLoading) load();
    return { transform };
  };
}

/** Picks within the units that the user may act for. */
export function FieldSafeProductionOrgPicker(props: FieldOrgPickerMultipleProps) {
  const ownUnits = useOwnUnits();
  const availableType = props.multiple ? undefined : kindList.find(({ fieldType }) => fieldType === props.type)?.letter;
  return <FieldOrgPickerMultiple {...props} onOpening={() => ({ ...ownUnits(), availableType })} />;
}

/** People who are picked, or whose names are typed in. Typing leaves the ids as they are, and a pick the text. */
export function FieldSafeProductionOrgPickerMultipleAndInput({ separator, ...props }: PickerFieldProps & { separator?: string }) {
  const { name, label, disabled } = props;
  const pick = usePickNames({ separator, onOpening: useOwnUnits() });
  const theme = useTheme();
  const styles = useThemedStyles(crewStyles, []);
  const form = useFormInstance();
  const value = useFieldValue<OrganizationFieldValue | undefined>(name);
  return (
    <PickerField<Partial<OrganizationFieldValue>>
      {...props}
      aria-label={`选择${label}`}
      contentStyle={styles.box}
      textStyle={styles.noText}
      textOf={held => held?.name}
      onOpen={(held, onChange) => pick({ id: '', name: '', ...held }, onChange)}
    >
      {renderPicker => (
        <View style={styles.line}>
          <TextInput
            multiline
            aria-label={label}
            editable={!disabled}
            placeholder={disabled ? undefined : '请输入或选择'}
            placeholderTextColor={theme.color_text_placeholder}
            value={textOf(value?.name)}
            onChangeText={typed => form.change(name, { ...value, name: typed })}
            style={styles.input}
          />
          {renderPicker()}
        </View>
      )}
    </PickerField>
  );
}

const crewStyles = styleFactory(theme => ({
  line: { flexDirection: 'row', alignItems: 'center', gap: theme.h_spacing_sm },
  box: { width: 36, height: 36, justifyContent: 'center', paddingHorizontal: 0 },
  noText: { display: 'none' },
  input: {
    flex: 1,
    minWidth: 0,
    paddingHorizontal: 0,
    paddingVertical: theme.v_spacing_sm,
    fontSize: theme.font_size_base,
    color: theme.color_text_base,
    // In a browser it grows with its text, and the cursor stands for the frame.
    ...({ fieldSizing: 'content', resize: 'none', outlineStyle: 'none' } as object),
  },
}));
