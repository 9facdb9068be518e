import { FieldInputItem, type FormFieldProps } from '~/core/form/FieldInputItem';

import { ImageWall, type ImageWallProps, type ItemAddEvent } from './ImageWall';

export interface FieldImageWallProps<Item = unknown> extends FormFieldProps, Omit<ImageWallProps<Item>, keyof FormFieldProps | 'data' | 'onDataChange'> {}

const toAddresses = ({ sources }: ItemAddEvent<unknown>) => sources.map(({ uri }) => uri);

/** A row of attachments. Its value is the list of their addresses, unless `onItemAdd` gives something else. */
export function FieldImageWall({ name, label, field, style, labelStyle, contentStyle: _, divider, onItemAdd = toAddresses, ...wall }: FieldImageWallProps) {
  return (
    <FieldInputItem name={name} label={label} field={field} style={style} labelStyle={labelStyle} divider={divider}>
      {({ input }) => <ImageWall {...wall} data={input.value as unknown[] | undefined} onItemAdd={onItemAdd} onDataChange={input.onChange} />}
    </FieldInputItem>
  );
}
