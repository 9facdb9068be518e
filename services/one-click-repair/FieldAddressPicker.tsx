import { useQuery } from '@tanstack/react-query';
import { useEffect, useRef, useSyncExternalStore } from 'react';

import { ANY_LOCATION, isPermissionsGranted } from '~/core/device/promptRequestMultiplePermission';
import { usePermissions } from '~/core/device/usePermissions';
import type { OwnFieldProps } from '~/core/fields/FormRows';
import { ActivityIndicator } from '~/core/form/ActivityIndicator';
import { FieldTextInput } from '~/core/form/FieldTextInput';
import { useFormInstance } from '~/core/form/Form';
import { Icon } from '~/core/kit/Icon';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { Messager } from '~/core/kit/Messager';
import { useTheme } from '~/core/kit/ThemeProvider';
import { TouchableView } from '~/core/kit/TouchableView';
import { queryRegeo } from '~/core/map/queries';
import { useCurrentPosition } from '~/core/map/useCurrentPosition';
import { useFunc } from '~/core/tools/reactHooks';

const reason = {
  title: '需要定位和电话状态权限',
  message: '当前位置信息会记录到报修信息中，无定位将无法自动定位报修位置，另外需要获取电话状态用于基站定位',
  buttonPositive: '确定',
};

const LocateIcon = ({ color }: { color: string }) => <Icon type={LegacyIonicons} name="md-locate" size={22} color={color} />;

const options = { timeout: 30_000 };

/**
 * Writes the address of the phone's position into a field, but never over what the user has typed unasked. From the first word on it
 * belongs to the report: the crew is sent to where that was begun, wherever it is finished.
 */
function LocateButton({ name }: { name: string }) {
  const theme = useTheme();
  const form = useFormInstance();
  const permissions = usePermissions(ANY_LOCATION, reason);
  const isPermitted = isPermissionsGranted(ANY_LOCATION, permissions.data);
  const isBegun = useSyncExternalStore(form.follow, () => !form.isWhole() || form.edits().some(({ at }) => at !== name));
  const position = useCurrentPosition(isPermitted && !isBegun, options);
  const coords = isPermitted ? position.data?.coords : undefined;
  const regeo = useQuery(queryRegeo(coords && [coords.longitude, coords.latitude]));
  const address = regeo.data?.regeocode.formatted_address;

  /** The last address that was written here, or the text that stood there at a tap. */
  const replaceable = useRef<unknown>(undefined);
  const write = useFunc((located: unknown) => {
    const held: unknown = form.getState().values[name];
    if (!located || (held && held !== replaceable.current)) return;
    replaceable.current = located;
    form.batch(() => {
      // The text that was filled in last would go on counting as the app's own.
      form.fill({ [name]: undefined });
      if (isBegun) form.change(name, located);
      else form.fill({ [name]: located });
    });
  });
  const locatedAt = position.dataUpdatedAt;
  useEffect(() => write(address), [write, address, locatedAt]);
  useEffect(() => write(form.getState().values[name]), [write, form, name, isBegun]);

  async function locate() {
    replaceable.current = form.getState().values[name];
    if (!isPermitted) return permissions.mutate();
    const results = await Promise.all([position.refetch(), coords && !address ? regeo.refetch() : undefined]);
    if (results.some(result => result?.isError)) Messager.error('获取定位失败');
  }

  const isBusy = permissions.isValidating || position.isFetching || regeo.isFetching;
  return (
    <TouchableView role="button" aria-label="定位" feedback="opacity" hitSlop={12} onPress={() => void locate()}>
      {isBusy ? <ActivityIndicator size="small" /> : <LocateIcon color={theme.brand_primary} />}
    </TouchableView>
  );
}

/** A row for an address, typed or located. Where it may only be read, nobody is asked for a position. */
export function FieldAddressPicker(props: OwnFieldProps) {
  const theme = useTheme();
  return (
    <FieldTextInput {...props} multiline freeInput={false} placeholder="请输入报修位置">
      {props.disabled ? <LocateIcon color={theme.color_text_disabled} /> : <LocateButton name={props.name} />}
    </FieldTextInput>
  );
}
