import { call } from '~/core/api/call';
import type { OwnFieldProps } from '~/core/fields/FormRows';
import { useFormInstance } from '~/core/form/Form';
import { loadList } from '~/core/pick/loadList';
import { PickerField } from '~/core/pick/PickerField';
import { usePickList } from '~/core/pick/usePickList';
import { useRequest } from '~/core/query/useRequest';

import { getStation, getStationList, type Station } from './endpoints';

function search(text: string | undefined, stations: readonly Station[]) {
  const sought = text?.trim().toLowerCase() ?? '';
  return stations.filter(({ name, namePy }) => [name, namePy].some(spelling => spelling?.toLowerCase().includes(sought)));
}

/** A row to pick a PV station in. Its address and contact follow, as far as it has any. */
export function FieldFactoryStation(props: OwnFieldProps) {
  const form = useFormInstance();
  const pick = usePickList();
  const { data: stations, isValidating } = useRequest(getStationList);

  async function take({ id, name }: Station) {
    form.batch(() => {
      form.change('factoryName', name);
      form.change('factoryId', id);
    });
    const before = form.getState().values;
    // Without it the user types them in.
    const detail = await call(getStation, id).catch(() => undefined);
    const { values } = form.getState();
    if (!detail || values.factoryId !== id) return;
    for (const [field, value] of Object.entries({
      address: detail.address,
      contactName: detail.contactname,
      telephone: detail.telephone,
    })) {
      if (value && values[field] === before[field]) form.change(field, value);
    }
  }

  const open = () =>
    pick({
      title: props.label,
      data: stations ?? (() => loadList(getStationList, undefined)),
      filterEnabled: true,
      filter: search,
      onFinish: ([one]) => one && void take(one),
    });

  return (
    <PickerField<string> {...props} placeHolder="选择用电单位" isPending={isValidating && !stations} textOf={name => name} onOpen={open} />
  );
}
