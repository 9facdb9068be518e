import { FieldInputItem, splitRowProps, type FormFieldProps } from '~/core/form/FieldInputItem';
import { useFormInstance } from '~/core/form/Form';
import { useTheme } from '~/core/kit/ThemeProvider';

import { ImageWall, type ImageWallProps, type ItemAddEvent } from './ImageWall';
import { photoFieldOf } from './takeUpPhoto';
import { uploadsOfField } from './uploadsOfField';

export interface FieldImageWallProps<Item = unknown>
  extends FormFieldProps, Omit<ImageWallProps<Item>, keyof FormFieldProps | 'data' | 'onDataChange' | 'lentUploads'> {}

const toAddresses = <Item,>({ sources }: ItemAddEvent<Item>) => sources.map(({ uri }) => uri) as Item[];

/** A row of attachments. Its value is the list of their addresses, unless `onItemAdd` gives something else. */
export function FieldImageWall<Item = unknown>({ onItemAdd = toAddresses, ...props }: FieldImageWallProps<Item>) {
  const [row, wall] = splitRowProps(props);
  const form = useFormInstance();
  const { h_spacing_lg: rowPadding } = useTheme();
  // Up to the screen's edge, where a tile that is cut tells that there are more.
  return (
    <FieldInputItem {...row} contentContainerStyle={{ marginEnd: -rowPadding }}>
      {({ input }) => (
        <ImageWall
          {...wall}
          data={input.value as Item[] | undefined}
          onDataChange={input.onChange}
          getField={onItemAdd === toAddresses ? () => photoFieldOf(form, input.name) : undefined}
          lentUploads={uploadsOfField(form, input.name, onItemAdd)}
        />
      )}
    </FieldInputItem>
  );
}
