import { Fragment, useState } from 'react';
import { Text, TextInput } from 'react-native';

import type { FieldInput } from '~/core/form/useFieldInput';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';

import { countIn, durationParts, readCount, type DurationPart } from './duration';

/**
 * Hours, minutes and seconds over one field of seconds. The field has each keystroke at once, so that a save finds it;
 * the boxes stay as they were until the user leaves, and only then does "75 分" become an hour more.
 */
export function DurationInput({ value, onChange, onFocus, onBlur }: FieldInput['input']) {
  const styles = useThemedStyles(durationStyles, []);
  const [typing, setTyping] = useState<{ part: DurationPart; text: string; before: number }>();
  const seconds = typing?.before ?? Number(value ?? 0);

  const type = (part: DurationPart, text: string) => {
    const shown = countIn(seconds, part);
    setTyping({ part, text, before: seconds });
    onChange(String(seconds + ((readCount(text) ?? shown) - shown) * part.factor));
  };
  return durationParts.map(part => (
    <Fragment key={part.unit}>
      <TextInput
        aria-label={part.unit}
        keyboardType="number-pad"
        selectTextOnFocus
        value={typing?.part === part ? typing.text : String(countIn(seconds, part))}
        onChangeText={text => type(part, text)}
        onFocus={onFocus}
        onBlur={() => {
          setTyping(undefined);
          onBlur();
        }}
        style={styles.input}
      />
      <Text style={styles.unit}>{part.unit}</Text>
    </Fragment>
  ));
}

const durationStyles = styleFactory(theme => ({
  input: {
    width: 48,
    height: 32,
    padding: 0,
    borderWidth: theme.border_width_md,
    borderColor: theme.border_color_base,
    borderRadius: theme.radius_sm,
    outlineColor: theme.brand_primary,
    fontSize: theme.font_size_base,
    color: theme.color_text_base,
    textAlign: 'center',
  },
  unit: { marginHorizontal: theme.h_spacing_md, fontSize: theme.font_size_base, color: theme.color_text_base },
}));
