/*
 * Shows the path of the device stored under a monitor key and opens the device picker from it. The
 * path is read from the store, and a pick goes back there: the picked row is followed up through
 * its parents, turned into a path and dispatched, after which the bar draws the new path. A
 * watcher runs the preparation that looks for a first device for the same key and tree. The
 * component holds no copy of the path, so the store entry of `monitorKey` is the one thing it
 * shares with others.
 */
import { useState } from 'react';
import { Image, Text, type ViewStyle } from 'react-native';

import { StyleSheet } from '~/core/kit/StyleSheet';
import { styleFactory, useTheme, useThemedStyles } from '~/core/kit/ThemeProvider';
import { TouchableView, type TouchableViewProps } from '~/core/kit/TouchableView';
import { useAppSelector, useAppStore } from '~/core/store/hooks';
import { useSagaWatcher } from '~/core/store/tasks';

import { DefaultTreeviewName } from './deviceNode';
import { followMeasurable, onlyMeasurable } from './measurableDevices';
import { DefaultMonitorKey, MonitorDeviceSelectors, setMonitorDevice, type MonitorDevice } from './monitorDevice';
import { asMonitorDevice, prepareMonitorDevice } from './prepareMonitorDevice';
import { usePickDevice, type PickDeviceOptions, type PickedDevices } from './usePickDevice';

/** Every row from the top level down to the picked one. */
function pickedPath({ nodes: [node], state }: PickedDevices) {
  const path: MonitorDevice[] = [];
  // Climbs from the first picked node and puts each parent in front, so a bay in a room of a
  // station gives station, room, bay. A missing node or tree state ends the loop at once and
  // leaves the path empty.
  for (let row = state?.getNodeState(node?.key ?? ''); row?.data; row = row.parent) path.unshift(asMonitorDevice(row.data));
  return path;
}

function Crumb({ name, isFirst, onPress }: { name: string; isFirst: boolean; onPress: () => void }) {
  const styles = useThemedStyles(barStyles, []);
  // The bar turns the built-in feedback off, so a crumb shows its own press by going bold.
  const [isPressed, setPressed] = useState(false);
  return (
    <TouchableView
      feedback="none"
      onPress={onPress}
      onPressIn={() => setPressed(true)}
      onPressOut={() => setPressed(false)}
      style={styles.crumb}
    >
      <Text numberOfLines={1} style={[styles.name, isPressed && styles.pressed]}>
        {!isFirst && <Text style={styles.slash}>/ </Text>}
        {name}
      </Text>
    </TouchableView>
  );
}

interface MonitorDevicePickerProps extends Omit<TouchableViewProps, 'children'> {
  monitorKey?: string;
  treeviewName?: string;
  renderDeviceNode?: PickDeviceOptions['renderNode'];
  /** The search for a first device is over, with or without one. */
  onPrepared?: () => void;
}

/** Shows the way to the device that a screen watches, finds one if there is none, and lets the user pick another that has measurements. */
export function MonitorDevicePicker({
  monitorKey = DefaultMonitorKey,
  treeviewName = DefaultTreeviewName,
  renderDeviceNode,
  onPrepared,
  style,
  ...props
}: MonitorDevicePickerProps) {
  const theme = useTheme();
  const styles = useThemedStyles(barStyles, []);
  const { dispatch, getState } = useAppStore();
  const path = useAppSelector(state => MonitorDeviceSelectors.currentDevicePath(state, monitorKey));
  function* prepare(key: string, tree: string) {
    try {
      yield* prepareMonitorDevice(key, tree);
    } finally {
      // In `finally`, so the caller also hears of it when the preparation throws or its saga is
      // cancelled.
      onPrepared?.();
    }
  }
  useSagaWatcher(prepare, monitorKey, treeviewName);

  const pickDevice = usePickDevice();
  const open = (shown?: MonitorDevice) => {
    // Read once per opening; the first filter and the follower below both start from this same
    // set.
    const known = MonitorDeviceSelectors.measurable(getState());
    void pickDevice({
      treeviewName,
      defaultPickedDeviceIds: shown && [String(shown.id)],
      renderNode: renderDeviceNode,
      transform: onlyMeasurable(known),
      initialized: true,
      // Swaps the filter for one built from the newer set, so rows can appear while the picker is
      // open.
      initializer: setParams => followMeasurable(treeviewName, known, now => setParams({ transform: onlyMeasurable(now) })),
      onPicked(result) {
        const picked = pickedPath(result);
        // An empty path is not stored, so the device shown before stays.
        if (picked.length) dispatch(setMonitorDevice(monitorKey, picked));
      },
    });
  };

  // A press on the bar opens at the last device of the path, a press on a crumb at that crumb's
  // device. `onPress` stands after the spread props and cannot be replaced by them, while the
  // label can.
  return (
    <TouchableView
      aria-label="选择设备"
      {...props}
      onPress={() => open(path?.at(-1))}
      style={StyleSheet.compose<ViewStyle>(styles.bar, style)}
    >
      <Image source={require('./img/ic_picker.png')} tintColor={theme.brand_primary} style={styles.icon} />
      {path?.map((device, index) => (
        <Crumb key={index} name={device.name} isFirst={index === 0} onPress={() => open(device)} />
      ))}
      {!path?.length && <Text style={[styles.crumb, styles.name, styles.placeholder]}>请选择设备</Text>}
    </TouchableView>
  );
}

/**
 * Also the line height of the names and part of the start padding, which keeps the text clear of
 * the absolutely placed icon. The icon's extra 4 at the top equals the crumb's own padding, so it
 * lines up with the first row of names.
 */
const ICON = 20;

const barStyles = styleFactory(theme => ({
  bar: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    columnGap: 4,
    paddingVertical: theme.v_spacing_sm,
    paddingStart: theme.h_spacing_md + ICON + theme.h_spacing_sm,
    paddingEnd: theme.h_spacing_md,
    backgroundColor: theme.fill_base,
  },
  icon: { position: 'absolute', top: theme.v_spacing_sm + 4, start: theme.h_spacing_md, width: ICON, height: ICON },
  crumb: { maxWidth: '100%', paddingVertical: 4 },
  name: { fontSize: theme.font_size_base, lineHeight: ICON, color: theme.color_text_base },
  pressed: { fontWeight: 'bold' },
  slash: { color: theme.brand_primary },
  placeholder: { color: theme.color_text_placeholder },
}));
