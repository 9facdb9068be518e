import type { OwnFieldProps } from '~/core/fields/FormRows';
import { useFormInstance } from '~/core/form/Form';
import { usePickOrg } from '~/core/people/usePickOrganization';
import { PickerField } from '~/core/pick/PickerField';

/** A row to pick the customer in, whom the form holds as `companyName` and `companyNo`. */
export function FieldCompany(props: OwnFieldProps) {
  const form = useFormInstance();
  const pickOrg = usePickOrg();
  const pick = () =>
    pickOrg({
      onPicked([org]) {
        if (!org) return;
        form.change('companyName', org.orgName);
        form.change('companyNo', org.orgNo);
      },
    });
  return <PickerField<string> {...props} textOf={name => name} onOpen={() => void pick()} />;
}
