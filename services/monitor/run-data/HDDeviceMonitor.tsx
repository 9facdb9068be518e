/*
 * Shows the run data of one device, with a picker above them and a button in the header that has
 * the controller read. The device is kept in the store under a key of this screen; its id is
 * selected here and passed to both the button and the list. The picker also reports when its
 * preparation is over, which ends the list's waiting for a first device.
 */
import { Stack } from 'expo-router';
import { useState } from 'react';
import { Image, type ImageSourcePropType } from 'react-native';

import { DeviceNodeType } from '~/core/equipment/deviceNode';
import { MonitorDeviceSelectors } from '~/core/equipment/monitorDevice';
import { MonitorDevicePicker } from '~/core/equipment/MonitorDevicePicker';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { CommonTreeNode } from '~/core/kit/tree/CommonTreeNode';
import { useRequest } from '~/core/query/useRequest';
import { useAppSelector } from '~/core/store/hooks';
import { selectMapper } from '~/core/tools/basics';

import { getControllerStates } from '../endpoints';
import { MonitorDeviceList } from './MonitorDeviceList';
import { ReadOperator } from './ReadOperator';

/**
 * The picker and the selector must use the same key, or the screen would show another device than
 * the one picked.
 */
const HDDeviceMonitorKey = '#HDDeviceMonitor';
const STATES_INTERVAL = 60_000;

/**
 * The keys are the values of `kzqstatus`.
 */
const controllerStates: Record<string, { label: string; picture: ImageSourcePropType }> = {
  1: { label: '在线', picture: require('./img/ic_online.png') },
  2: { label: '离线', picture: require('./img/ic_offline.png') },
  3: { label: '告警', picture: require('./img/ic_alarm.png') },
};

/** In its tree each device shows the state of its controller. */
function HDMonitorDevicePicker({ onPrepared }: { onPrepared: () => void }) {
  const { data: controllers } = useRequest(getControllerStates, undefined, { refetchInterval: STATES_INTERVAL });
  return (
    <MonitorDevicePicker
      monitorKey={HDDeviceMonitorKey}
      treeviewName="hdDeviceManageTree"
      onPrepared={onPrepared}
      renderDeviceNode={({ pickable: _, ...row }) => {
        const { type, entityId } = row.node.data ?? {};
        // Only normal device nodes have a controller to look for. `sbid` is a text, so a numeric
        // `entityId` such as 11000104 is compared as "11000104". Until the controllers are loaded
        // nothing is found and the row has no picture.
        const controller = type === DeviceNodeType.NORMAL ? controllers?.find(({ sbid }) => sbid === String(entityId)) : undefined;
        const state = selectMapper(controllerStates, controller?.kzqstatus);
        return (
          <CommonTreeNode
            {...row}
            suffix={
              state && (
                <>
                  {' '}
                  <Image
                    aria-label={state.label}
                    source={state.picture}
                    tintColor={row.node.selected ? 'white' : undefined}
                    style={styles.state}
                  />
                </>
              )
            }
          />
        );
      }}
    />
  );
}

/** All that a field controller reads of one device. */
export function HDDeviceMonitor() {
  const deviceId = useAppSelector(state => MonitorDeviceSelectors.currentDeviceId(state, HDDeviceMonitorKey));
  // Only the first render counts: a device already known then means no search. Otherwise this
  // stays true until `onPrepared`, even if no device was found.
  const [isSeeking, setSeeking] = useState(deviceId === undefined);
  return (
    <>
      <Stack.Screen options={{ title: '运行数据', headerRight: () => <ReadOperator deviceId={deviceId} /> }} />
      <HDMonitorDevicePicker onPrepared={() => setSeeking(false)} />
      <MonitorDeviceList deviceId={deviceId} isSeeking={isSeeking} />
    </>
  );
}

const styles = StyleSheet.create({ state: { width: 18, height: 18, verticalAlign: 'middle' } });
