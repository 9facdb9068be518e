import { skipToken } from '@tanstack/react-query';
import { useEffect } from 'react';

import { FieldDevicesPicker } from '~/core/equipment/FieldDevicesPicker';
import type { OwnFieldProps } from '~/core/fields/FormRows';
import { useFormInstance } from '~/core/form/Form';
import { useFieldValue } from '~/core/form/useFormValue';
import { Messager } from '~/core/kit/Messager';
import { loadList } from '~/core/pick/loadList';
import { PickerField } from '~/core/pick/PickerField';
import { usePickList } from '~/core/pick/usePickList';
import { useRequest } from '~/core/query/useRequest';
import type { Follower } from '~/core/workflow/WorkflowKind';

import { getStations } from '../endpoints';
import { DEVICES, STATION, UNIT } from '../model/formOf';
import { textOf } from '../model/names';
import type { Site } from '../model/rows';
import type { TicketRecord } from '../model/TicketKind';

type Props = OwnFieldProps & { site: Site };

/** A station that the unit doesn't have is cleared. Where the first is `proposed`, only an empty row is changed. */
const sites: Record<Site, { treeviewName: string; className: string; first: string; proposed?: boolean }> = {
  Substation: { treeviewName: 'BDDeviceManageTree', className: 'Substation', first: '请先选择变电站' },
  line: { treeviewName: 'SDDeviceManageTree', className: 'SDLine', first: '请先选择线路' },
  feeder: { treeviewName: 'PWSDDeviceManageTree', className: 'Line', first: '请先选择线路', proposed: true },
};

/** A substation or line of the unit that the form holds. */
export function FieldStationPicker({ site, ...props }: Props) {
  const { name, disabled } = props;
  const form = useFormInstance();
  const orgNo = textOf(useFieldValue(`${UNIT}.value`));
  const id = textOf(useFieldValue(`${name}.id`));
  const { data, isValidating } = useRequest(getStations, orgNo ? { site, orgNo } : skipToken);
  const stations = orgNo ? data : [];

  const { proposed } = sites[site];
  const isGone = !proposed && Boolean(id) && !disabled && !isValidating && stations?.every(station => station.id !== id);
  const proposal = proposed && !id && !disabled ? stations?.find(station => station.id) : undefined;
  useEffect(() => {
    if (isGone || proposal) form.fill({ [name]: proposal });
  }, [isGone, proposal, form, name]);

  const pick = usePickList();
  return (
    <PickerField<{ name?: string | null }>
      {...props}
      placeHolder="请选择"
      isPending={isValidating && !stations}
      textOf={station => station?.name}
      onOpen={(_, onChange) =>
        pick({
          data: stations ?? (() => loadList(getStations, { site, orgNo })),
          onFinish: ([station]) => station && onChange(station),
        })
      }
    />
  );
}

/** Devices of the substation or line that the form holds. */
export function WorkDemandDevicePicker({ site, ...props }: Props) {
  const { treeviewName, className, first } = sites[site];
  const entityId = Number(useFieldValue(`${STATION}.id`));
  const tree = entityId ? { treeviewName, root: { entityId, className } } : undefined;
  return <FieldDevicesPicker {...props} tree={tree} onNoTree={() => Messager.warn(first)} />;
}

const partOf = (node: unknown, key: string) => (typeof node === 'object' && node ? textOf(Reflect.get(node, key)) : '');

/** Another unit has other stations, and another station other devices. */
export const placeFollowers: readonly Follower<TicketRecord>[] = [
  {
    of: [UNIT, STATION],
    changes(values, before) {
      if (partOf(values[UNIT], 'value') !== partOf(before[UNIT], 'value')) return { [STATION]: undefined, [DEVICES]: undefined };
      const station = partOf(values[STATION], 'id');
      return station && station !== partOf(before[STATION], 'id') ? { [DEVICES]: undefined } : undefined;
    },
  },
];
