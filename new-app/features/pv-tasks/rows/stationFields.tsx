import { DeviceNodeType, type DeviceNode } from '~/core/equipment/deviceNode';
import { usePickDevice, type PickDeviceOptions, type PickedDevices } from '~/core/equipment/usePickDevice';
import { useFieldValue } from '~/core/form/useFormValue';
import { Field, PickerRow } from '~/core/ui/FormRows';

import type { PVStation } from '../endpoints';
import { PVStationSelect } from '../PVStationSelect';
import { usePair, type PairProps } from './usePair';

const STATION = 'EpowerSystem';

interface StationFieldProps extends PairProps {
  /** By the order's field, what it takes from a station that has it. */
  copies?: Record<string, keyof PVStation>;
}

export function StationField({ copies = {}, ...props }: StationFieldProps) {
  const [[chosen], choose] = usePair(props);
  function take(station: PVStation | null) {
    if (!station) return;
    const copied = Object.entries(copies).map(([field, from]) => [field, station[from]] as const);
    choose([station], Object.fromEntries(copied.filter(([, value]) => value)));
  }
  return (
    <Field {...props}>
      {({ input }) => (
        <PVStationSelect asChild value={chosen?.id} onChange={take}>
          <PickerRow label={props.label} shown={input.value} />
        </PVStationSelect>
      )}
    </Field>
  );
}

/** The station that the first of the picks stands in, as an order's fields. */
function stationOf({ nodes: [first], state }: PickedDevices) {
  let node: Partial<DeviceNode> | undefined = first;
  while (node && node.className !== STATION) node = node.parent ? state?.getNodeState(node.parent)?.data : undefined;
  return node && { factoryId: String(node.entityId), factoryName: node.name };
}

interface DevicesFieldProps extends PairProps {
  /** Of the picker's screen. */
  title?: string;
  /** The picker starts at the order's station and with the earlier picks; without a station, the pick names it. */
  ofStation?: boolean;
}

export function DevicesField({ title, ofStation, ...props }: DevicesFieldProps) {
  const pick = usePickDevice();
  const [devices, choose] = usePair(props);
  const stationId = useFieldValue<string | null | undefined>('factoryId');
  const withinStation: PickDeviceOptions = {
    // A group carries the id of the entity that it hangs from.
    pickable: ({ data }) => Boolean(data?.entityId) && data?.type !== DeviceNodeType.CLASS_GROUP,
    root: stationId ? { entityId: Number.parseInt(stationId, 10), className: STATION } : undefined,
    defaultPickedDeviceIds: devices.map(({ id, name }) => ({ entityId: id, name: name || id })),
  };
  const open = () =>
    pick({
      treeviewName: 'PhotovoltaicDeviceTree2',
      multiple: true,
      ...(title && { title }),
      ...(ofStation && withinStation),
      onPicked(picked) {
        const named = picked.nodes.map(({ entityId, name }) => ({ id: entityId, name }));
        choose(named, ofStation && !stationId ? stationOf(picked) : undefined);
      },
    });
  return <Field {...props}>{({ input }) => <PickerRow label={props.label} shown={input.value} onPress={() => void open()} />}</Field>;
}
