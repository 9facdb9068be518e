import type { OwnFieldProps } from '~/core/fields/FormRows';
import { useOrg } from '~/core/people/useOrg';
import { PickerField } from '~/core/pick/PickerField';

import type { PlaceNodes } from './nodes';

/** The organisation that is picked here is the active one from then on. */
export function FieldActiveOrg(props: OwnFieldProps) {
  const [, pick] = useOrg();
  return (
    <PickerField<PlaceNodes['orgNode']>
      {...props}
      textOf={node => node?.name}
      onOpen={(_, onChange) => pick({ onPicked: ([org]) => org && onChange({ id: org.orgNo, name: org.orgName, type: 'ORG' }) })}
    />
  );
}
