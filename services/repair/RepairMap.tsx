import { useQuery } from '@tanstack/react-query';
import { useEffect } from 'react';
import { View } from 'react-native';

import { normalizeCoordinate } from '~/core/device/coordinate';
import { ANY_LOCATION, isPermissionsGranted } from '~/core/device/promptRequestMultiplePermission';
import { usePermissions } from '~/core/device/usePermissions';
import { useFormInstance } from '~/core/form/Form';
import { useFieldValue } from '~/core/form/useFormValue';
import { Empty } from '~/core/kit/Empty';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { AuthSelector } from '~/core/login/auth';
import { MapView } from '~/core/map/MapView';
import { queryCurrentPosition } from '~/core/map/queries';
import { useAppSelector } from '~/core/store/hooks';

import { RepairTaskStatus } from './records';

const reason = { title: '需要定位权限', message: '展示抢修位置', buttonPositive: '确定' };
const query = queryCurrentPosition({ enableHighAccuracy: true, timeout: 30_000, maximumAge: 60_000 });

/** Only the person in charge is located. */
function usePositionInCharge() {
  const userNo = useAppSelector(AuthSelector.user)?.userNo;
  const isInCharge = useFieldValue('fzrNode.id') === userNo;
  const permissions = usePermissions(ANY_LOCATION, reason);
  const enabled = isInCharge && isPermissionsGranted(ANY_LOCATION, permissions.data);
  // Where the phone was at another order must not enter this one.
  const { data, isLoading } = useQuery({ ...query, enabled, gcTime: 0 });
  return { position: enabled ? data?.coords : undefined, isLoading: isLoading || (isInCharge && permissions.isValidating) };
}

/** Records where the person in charge is during the repair, and shows that place afterwards. */
export function RepairMap() {
  const form = useFormInstance();
  const { position, isLoading } = usePositionInCharge();
  const isRepairing = useFieldValue('status') === RepairTaskStatus.GZQX;
  const stored = { latitude: useFieldValue('fzrLatitude'), longitude: useFieldValue('fzrLongitude') };

  useEffect(() => {
    if (position && isRepairing) form.fill({ fzrLatitude: position.latitude, fzrLongitude: position.longitude });
  }, [form, position, isRepairing]);

  const location = position && normalizeCoordinate(isRepairing ? position : stored);
  return (
    <View style={styles.box}>
      {location ? (
        <MapView location={location} style={StyleSheet.absoluteFill} />
      ) : (
        <Empty overlay loading={isLoading} text="获取定位失败" />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ box: { aspectRatio: 2 } });
