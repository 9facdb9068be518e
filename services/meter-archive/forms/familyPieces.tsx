import { skipToken } from '@tanstack/react-query';

import type { Id } from '~/core/api/replyParts';
import type { OwnFieldProps } from '~/core/fields/FormRows';
import { useFormInstance } from '~/core/form/Form';
import { useFieldValue } from '~/core/form/useFormValue';
import { AuthSelector } from '~/core/login/auth';
import { loadList } from '~/core/pick/loadList';
import { PickerField } from '~/core/pick/PickerField';
import { usePickList } from '~/core/pick/usePickList';
import { useRequest } from '~/core/query/useRequest';
import { useAppSelector } from '~/core/store/hooks';
import { useChangeEffect } from '~/core/tools/reactHooks';

import { families, type Entry, type Family } from './families';

/** A family's list for the form as it stands. Its row and its monitor share it through the cache. */
function useFamilyData({ list, bodyOf }: Family, enable = true) {
  const body = bodyOf({
    orgNo: useFieldValue<Id | undefined>('orgNode.id'),
    roomKey: useFieldValue<Id | undefined>('pdsNode.key'),
    buroNo: useAppSelector(AuthSelector.user)?.buroNo,
  });
  const isAsked = enable && body !== undefined;
  const { data, error } = useRequest(list, isAsked ? body : skipToken);
  const load = () => (body ? loadList(list, body) : []);
  return [data, isAsked && !data && !error, load] as const;
}

const pickerOf = (family: Family) =>
  function FieldFamilyPicker(props: OwnFieldProps) {
    const [list, isPending, load] = useFamilyData(family, !props.disabled);
    const pick = usePickList();
    const textOf = (entry: Entry) => String(entry[family.entry[1]] ?? '');
    return (
      <PickerField<Entry>
        {...props}
        isPending={isPending}
        textOf={entry => entry && textOf(entry)}
        onOpen={(_, onChange) => pick({ data: list ?? load, titleExtractor: textOf, onFinish: ([entry]) => entry && onChange(entry) })}
      />
    );
  };

export const FieldDistributionRoomPicker = pickerOf(families.room);
export const FieldCabinetPicker = pickerOf(families.cabinet);
export const FieldChannelPicker = pickerOf(families.channel);
export const FieldDcuPicker = pickerOf(families.dcu);

/** Keeps a new record's value in line with its list. A list that is known when the form opens sets nothing. */
export function FamilyMonitor({ family }: { family: Family }) {
  const form = useFormInstance();
  const [list] = useFamilyData(family);
  const watched = useFieldValue(family.watches);
  useChangeEffect(() => {
    const { [family.node]: current, metermodelNode } = form.getState().values;
    const chosen = family.choose(list, current ?? undefined, metermodelNode);
    if (chosen === (current ?? undefined)) return;
    form.fill({ [family.node]: chosen, ...Object.fromEntries(family.fields.map((field, at) => [field, chosen?.[family.entry[at]!]])) });
  }, [list, watched]);
  return null;
}
