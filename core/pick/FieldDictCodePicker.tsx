import { useDictCode, type DictCodeRecord } from './dictCodes';
import { PickerField, type PickerFieldProps } from './PickerField';
import { usePickList } from './usePickList';

export interface FieldDictCodePickerProps extends PickerFieldProps {
  codeType: string;
  /** Which codes are offered; all of them unless given. */
  filter?: (code: DictCodeRecord) => boolean;
  pageTitle?: string;
  /** The form holds the code's value alone. One that the dictionary lacks shows as none. */
  bare?: boolean;
}

/** A code without a label goes by its value. */
const labelOf = ({ name, value }: DictCodeRecord) => name || value;

/** A row to pick one code of a dictionary in. Its value is the whole code, unless it is `bare`. */
export function FieldDictCodePicker({ codeType, filter, pageTitle, bare, ...props }: FieldDictCodePickerProps) {
  const [codes, isLoading, load] = useDictCode(codeType);
  const pick = usePickList();
  return (
    <PickerField<DictCodeRecord | string>
      isPending={isLoading}
      {...props}
      textOf={held => {
        const code = bare || typeof held === 'string' ? codes?.find(({ value }) => value === held) : held;
        return code && labelOf(code);
      }}
      onOpen={(_, onChange) => {
        if (!codes) load();
        else {
          pick({
            title: pageTitle,
            data: filter ? codes.filter(filter) : codes,
            titleExtractor: labelOf,
            onFinish: ([code]) => code && onChange(bare ? code.value : code),
          });
        }
      }}
    />
  );
}
