/*
 * Shows a settings row with the installed version, when one is known, whose press asks about an
 * upgrade; the caller's props come last and override these defaults.
 */
import { appVersion } from '~/core/device/installedApp';
import type { ListItemProps } from '~/core/kit/ListItem';
import { promptUpgrade } from '~/services/upgrade/promptUpgrade';

import { SettingsItem } from './SettingsItem';

export const VersionItem = (props: ListItemProps) => (
  <SettingsItem
    leftImage={require('./img/ic_version.png')}
    title="检查更新"
    extra={appVersion && `当前版本:${appVersion}`}
    onPress={() => void promptUpgrade()}
    {...props}
  />
);
