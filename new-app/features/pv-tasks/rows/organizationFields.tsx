import { getOrganizationType, identityOf } from '~/core/people/organizationKey';
import { usePickOrganization, type PickOrganizationOptions } from '~/core/people/usePickOrganization';
import { Field, PickerRow } from '~/core/ui/FormRows';

import { usePair, type PairProps } from './usePair';

const ORDER = ['D', 'U', 'O'];

const orderByDeptUserOrg: PickOrganizationOptions['sort'] = (one, other) =>
  one.data && other.data ? ORDER.indexOf(getOrganizationType(one.data)) - ORDER.indexOf(getOrganizationType(other.data)) : 0;

const only = (type: 'U' | 'D') => ({ availableType: type, pickable: type, sort: orderByDeptUserOrg });

interface PeopleFieldProps extends PairProps {
  /** Of the picker's screen. */
  title?: string;
  multiple?: boolean;
  /** The field that takes the person's mobile number. */
  phoneName?: string;
}

export function PeopleField({ title, multiple, phoneName, ...props }: PeopleFieldProps) {
  const pick = usePickOrganization();
  const [people, choose] = usePair(props);
  const open = () =>
    pick({
      ...only('U'),
      title,
      multiple,
      defaultPickedKeys: people.map(({ id, name }) => ({ type: 'U', userNo: id, userName: name || id })),
      onPicked: ({ nodes, user }) => choose(nodes.map(identityOf), phoneName ? { [phoneName]: user?.mobile } : undefined),
    });
  return <Field {...props}>{({ input }) => <PickerRow label={props.label} shown={input.value} onPress={() => void open()} />}</Field>;
}

export function DepartmentField(props: PairProps) {
  const pick = usePickOrganization();
  const [, choose] = usePair(props);
  const open = () =>
    pick({ ...only('D'), title: `选择${props.label}`, onPicked: ({ dept }) => dept && choose([{ id: dept.deptNo, name: dept.deptName }]) });
  return <Field {...props}>{({ input }) => <PickerRow label={props.label} shown={input.value} onPress={() => void open()} />}</Field>;
}
