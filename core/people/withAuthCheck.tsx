import type { ComponentType } from 'react';
import { Text, View } from 'react-native';

import { useTheme } from '~/core/kit/ThemeProvider';
import { useAppStore } from '~/core/store/hooks';
import { carryStatics } from '~/core/tools/carryStatics';

import { checkPermission } from './permissions';

type FindPermission = (serviceKey: string) => string | undefined;

let findPermission: FindPermission = key => {
  throw new Error(`No service module registered with key ${key}`);
};

/** The registry of services says here what opens each of them; it fails for a key that it doesn't know. */
export const registerServicePermissions = (find: FindPermission) => {
  findPermission = find;
};

/** The screen, for those who may open it: by the key of its service, or else by the permission given. */
export function withAuthCheck<Props extends object, Statics extends object>(
  Component: ComponentType<Props> & Statics,
  serviceKey: string,
  permission?: string,
) {
  const Screen: ComponentType<Props> = Component;
  function Checked(props: Props) {
    const required = serviceKey ? findPermission(serviceKey) : permission;
    return checkPermission(useAppStore().getState(), required) ? <Screen {...props} /> : <Denied />;
  }
  return carryStatics(Checked, Component);
}

function Denied() {
  const { font_size_base: fontSize, color_text_base: color } = useTheme();
  return (
    <View style={{ flex: 1, alignItems: 'center', justifyContent: 'center' }}>
      <Text style={{ fontSize, color }}>暂无权限</Text>
    </View>
  );
}
