import { useEffect } from 'react';
import { View } from 'react-native';

import { normalizeCoordinate, type Coordinate } from '~/core/device/coordinate';
import { ANY_LOCATION, isPermissionsGranted } from '~/core/device/promptRequestMultiplePermission';
import { usePermissions } from '~/core/device/usePermissions';
import type { OwnFieldProps } from '~/core/fields/FormRows';
import { useFormInstance } from '~/core/form/Form';
import { useFieldValue } from '~/core/form/useFormValue';
import { Empty } from '~/core/kit/Empty';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { AuthSelector } from '~/core/login/auth';
import { MapView } from '~/core/map/MapView';
import { findAwaitedPosition, useCurrentPosition } from '~/core/map/useCurrentPosition';
import { useAppSelector } from '~/core/store/hooks';

import { RepairTaskStatus } from './records';

const reason = { title: '需要定位权限', message: '展示抢修位置', buttonPositive: '确定' };
const bySatellites = { enableHighAccuracy: true, timeout: 30_000 };

const fieldsOf = ({ latitude, longitude }: Coordinate) => ({ fzrLatitude: latitude, fzrLongitude: longitude });

/** For an order that is about to be written while its map waits for where the user has come back to. */
export async function findAwaitedPlace() {
  const position = await findAwaitedPosition();
  return position && fieldsOf(position.coords);
}

/** Records where the person in charge is during the repair, and shows that place afterwards. Nobody else is located. */
export function RepairMap({ disabled }: OwnFieldProps) {
  const form = useFormInstance();
  const userNo = useAppSelector(AuthSelector.user)?.userNo;
  const isInCharge = useFieldValue('fzrNode.id') === userNo;
  const isRepairing = useFieldValue('status') === RepairTaskStatus.GZQX && !disabled;
  const permissions = usePermissions(ANY_LOCATION, reason);
  const isPermitted = isInCharge && isPermissionsGranted(ANY_LOCATION, permissions.data);
  const { data, isLoading } = useCurrentPosition(isPermitted && isRepairing, bySatellites);
  const position = data?.coords;
  const stored = { latitude: useFieldValue('fzrLatitude'), longitude: useFieldValue('fzrLongitude') };

  useEffect(() => {
    if (!isPermitted || !isRepairing) return;
    const [before] = form.since();
    // What was found before a pause is no longer true.
    form.fill(position ? fieldsOf(position) : { fzrLatitude: before?.fzrLatitude, fzrLongitude: before?.fzrLongitude });
  }, [form, position, isPermitted, isRepairing]);

  const location = isPermitted ? normalizeCoordinate(isRepairing ? position : stored) : undefined;
  return (
    <View style={styles.box}>
      {location ? (
        <MapView location={location} style={StyleSheet.absoluteFill} />
      ) : (
        <Empty overlay loading={isLoading || (isInCharge && permissions.isValidating)} text="获取定位失败" />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ box: { aspectRatio: 2 } });
