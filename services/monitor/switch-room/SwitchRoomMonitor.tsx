import { useState } from 'react';

import { usePickDevice, type PickedDevice, type TransformDeviceRow } from '~/core/equipment/usePickDevice';
import { Picker } from '~/core/form/Picker';
import { CommonTabView } from '~/core/kit/CommonTabView';
import { StyleSheet } from '~/core/kit/StyleSheet';

import { NO_ROOM, SubDeviceMonitorList } from './SubDeviceMonitorList';

const ROOM = 'SwitchRoom';

/** By the class of the devices that they list. */
const tabs = [
  { key: 'Bay', title: '间隔', picture: require('./img/bay.png') },
  { key: 'SCREEN', title: '屏柜', picture: require('./img/screen.png') },
  { key: 'PowerTransformer', title: '变压器', picture: require('./img/power_transformer.png') },
];

const stopAtRooms: TransformDeviceRow = row => row.data?.className !== ROOM || { ...row, isLeaf: true };

/** All devices of one distribution room at a glance. */
export function SwitchRoomMonitor() {
  const [room, setRoom] = useState<PickedDevice>();
  const pickDevice = usePickDevice();
  return (
    <>
      <Picker
        value={room && (room.name ?? '')}
        placeHolder={NO_ROOM}
        onPress={() => pickDevice({ pickable: ROOM, transform: stopAtRooms, onPicked: ({ nodes: [picked] }) => setRoom(picked) })}
        style={styles.picker}
      />
      <CommonTabView
        routes={tabs}
        divider={false}
        renderScene={({ route, active }) => (
          <SubDeviceMonitorList
            key={room?.entityId}
            parentDeviceId={room?.entityId}
            className={route.key}
            headSource={route.picture}
            active={active}
          />
        )}
      />
    </>
  );
}

const styles = StyleSheet.create({
  picker: { height: 44, paddingHorizontal: 16, borderWidth: 0, borderBottomWidth: StyleSheet.hairlineWidth, borderRadius: 0 },
});
