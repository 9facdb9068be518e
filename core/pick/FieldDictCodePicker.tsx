import { useAppDispatch } from '~/core/store/hooks';

import { fetchCodes, useDictCode, type DictCodeRecord } from './dictCodes';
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
  const [codes, isLoading] = useDictCode(codeType);
  const dispatch = useAppDispatch();
  const offered = (all: DictCodeRecord[]) => (filter ? all.filter(filter) : all);
  const pick = usePickList();
  return (
    <PickerField<DictCodeRecord | string>
      isPending={isLoading}
      {...props}
      textOf={held => {
        const code = bare || typeof held === 'string' ? codes?.find(({ value }) => value === held) : held;
        return code && labelOf(code);
      }}
      onOpen={(_, onChange) =>
        pick({
          title: pageTitle,
          data: codes ? offered(codes) : () => dispatch(fetchCodes(codeType)).then(offered),
          titleExtractor: labelOf,
          onFinish: ([code]) => code && onChange(bare ? code.value : code),
        })
      }
    />
  );
}
