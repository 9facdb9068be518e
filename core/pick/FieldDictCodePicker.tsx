import { useDictCode, type DictCodeRecord } from './dictCodes';
import { PickerField, type PickerFieldProps } from './PickerField';
import { usePickList } from './usePickList';

export interface FieldDictCodePickerProps extends PickerFieldProps {
  codeType: string;
  /** Which codes are offered; all of them unless given. */
  filter?: (code: DictCodeRecord) => boolean;
  pageTitle?: string;
}

/** A code without a label goes by its value. */
const labelOf = ({ name, value }: DictCodeRecord) => name || value;

/** A row to pick one code of a dictionary in. Its value is the whole code. */
export function FieldDictCodePicker({ codeType, filter, pageTitle, ...props }: FieldDictCodePickerProps) {
  const [codes, isLoading, load] = useDictCode(codeType);
  const pick = usePickList();
  return (
    <PickerField<DictCodeRecord>
      isPending={isLoading}
      {...props}
      textOf={code => code && labelOf(code)}
      onOpen={(_, onChange) => {
        if (!codes) load();
        else {
          pick({
            title: pageTitle,
            data: filter ? codes.filter(filter) : codes,
            titleExtractor: labelOf,
            onFinish: ([code]) => code && onChange(code),
          });
        }
      }}
    />
  );
}
