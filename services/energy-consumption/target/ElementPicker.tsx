import { Picker, type PickerProps } from '~/core/form/Picker';
import { StackActions, useNavigation } from '~/core/navigation/navigation';

import type { Element } from '../state/element';
import type { PickElementParams } from './PickElement';

interface Props extends Omit<PickerProps, 'value' | 'onPress'> {
  value?: Pick<Element, 'name'>;
  onValueChange: (element: Element) => void;
  /** Only products can be picked. */
  strict?: boolean;
}

const isProduct = ({ className }: Element) => className === 'CP' || className === 'ZCP';

function useElementPicker() {
  const { dispatch } = useNavigation();
  return (params: PickElementParams) => dispatch(StackActions.push({ routeName: 'PickElement', params }));
}

export function ElementPicker({ value, onValueChange, strict, ...box }: Props) {
  const pick = useElementPicker();
  return (
    <Picker
      value={value?.name}
      placeHolder="请选择产品/用能单元"
      onPress={() => pick({ selectable: strict ? isProduct : undefined, onSelect: onValueChange })}
      {...box}
    />
  );
}
