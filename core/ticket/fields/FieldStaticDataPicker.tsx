import type { OwnFieldProps } from '~/core/fields/FormRows';
import { PickerField } from '~/core/pick/PickerField';
import { usePickList } from '~/core/pick/usePickList';

/** A row to pick one entry of a fixed list in. */
export function FieldStaticDataPicker<Item extends { name: string }>({ data, ...props }: OwnFieldProps & { data: readonly Item[] }) {
  const pick = usePickList();
  return (
    <PickerField<Item>
      {...props}
      textOf={item => item?.name ?? ''}
      onOpen={(_, onChange) => pick({ data, onFinish: ([item]) => item && onChange(item) })}
    />
  );
}

/** The same for a field that holds the entry's value alone. */
export function FieldStepResult({ data, ...props }: OwnFieldProps & { data: readonly { value: string; name: string }[] }) {
  const pick = usePickList();
  return (
    <PickerField<string>
      {...props}
      textOf={held => data.find(({ value }) => value === held)?.name ?? ''}
      onOpen={(_, onChange) => pick({ data, onFinish: ([item]) => item && onChange(item.value) })}
    />
  );
}
