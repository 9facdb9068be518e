import { useQuery } from '@tanstack/react-query';
import { useEffect, useRef } from 'react';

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
import { queryCurrentPosition, queryRegeo } from '~/core/map/queries';

const reason = {
  title: '需要定位和电话状态权限',
  message: '当前位置信息会记录到报修信息中，无定位将无法自动定位报修位置，另外需要获取电话状态用于基站定位',
  buttonPositive: '确定',
};

const LocateIcon = ({ color }: { color: string }) => <Icon type={LegacyIonicons} name="md-locate" size={22} color={color} />;

/** Writes the address of the phone's position into a field, but never over what the user has typed unasked. */
function LocateButton({ name }: { name: string }) {
  const theme = useTheme();
  const form = useFormInstance();
  const permissions = usePermissions(ANY_LOCATION, reason);
  const isPermitted = isPermissionsGranted(ANY_LOCATION, permissions.data);
  const position = useQuery({ ...queryCurrentPosition(), enabled: isPermitted });
  const coords = isPermitted ? position.data?.coords : undefined;
  const regeo = useQuery(queryRegeo(coords && [coords.longitude, coords.latitude]));
  const address = regeo.data?.regeocode.formatted_address;

  /** The last address that was written here, or the text that stood there at a tap. */
  const replaceable = useRef<unknown>(undefined);
  const locatedAt = position.dataUpdatedAt;
  useEffect(() => {
    const held: unknown = form.getState().values[name];
    if (!address || !locatedAt || (held && held !== replaceable.current)) return;
    replaceable.current = address;
    form.fill({ [name]: address });
  }, [form, name, address, locatedAt]);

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
