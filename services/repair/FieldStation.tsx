import { FieldDevicePicker, type DeviceFieldValue } from '~/core/equipment/FieldDevicePicker';
import { DeviceActions } from '~/core/equipment/legacy/DeviceActions';
import type { OwnFieldProps } from '~/core/fields/FormRows';
import { useFormInstance } from '~/core/form/Form';
import { notifyError } from '~/core/kit/errorNotice';
import { Loading, PureHud } from '~/core/kit/Hud';
import { Overlay } from '~/core/state/Overlay';
import { useOneAtATime } from '~/core/state/useOneAtATime';
import { useAppDispatch } from '~/core/store/hooks';

const stations = { selectableClassNames: 'FactoryStation' };

/** A row to pick a customer's station in. Its address and contact come with it, in place of what was typed. */
export function FieldStation(props: OwnFieldProps) {
  const form = useFormInstance();
  const dispatch = useAppDispatch();
  const [take, isLookingUp] = useOneAtATime(async ({ id }: DeviceFieldValue) => {
    const station = await dispatch(DeviceActions.getFactoryStation({ id }));
    if (!station) return;
    form.batch(() => {
      form.change(props.name, { id: String(station.id), name: station.name });
      form.change('address', station.address ?? '');
      form.change('contactname', station.contactName ?? '');
      form.change('telephone', station.contactPhone ?? '');
    });
  });
  return (
    <>
      <FieldDevicePicker {...props} deviceProps={stations} onValueChange={device => void take(device)?.catch(notifyError)} />
      {isLookingUp && (
        <Overlay>
          <PureHud visible>
            <Loading />
          </PureHud>
        </Overlay>
      )}
    </>
  );
}
