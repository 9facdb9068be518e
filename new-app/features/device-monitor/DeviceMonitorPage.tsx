/*
 * Shows the live measures of one device and lets the user switch to another through a tree in a
 * bottom sheet. The route parameters are the single source of the device shown: the tree and the
 * automatic first choice both write to them, and the page is drawn again from the result. Without
 * a valid device id the page loads the tree and takes its first device. With one, the configured
 * measures and the polled values are merged into rows for the live view.
 */
import { useQuery } from '@tanstack/react-query';
import { Stack, useNavigation } from 'expo-router';
import type { NavigationProp, ParamListBase } from 'expo-router/react-navigation';
import { useEffect, useMemo, useState } from 'react';

import { MonitorMeasureItemList, MonitorMeasureItemMap, STATE_TAG } from '~/core/measure/monitorMeasures';
import { useUnnormalizeParams } from '~/core/navigation/params';
import { useFunc } from '~/core/tools/reactHooks';
import { BottomSheet, BottomSheetContent, BottomSheetHeader, SheetScrollElement, BottomSheetTitle } from '~/core/ui/BottomSheet';
import { Fallback, FallbackResponse } from '~/core/ui/Fallback';
import { HeaderButton } from '~/core/ui/HeaderButton';
import { SectionTitle } from '~/core/ui/SectionTitle';
import { Text } from '~/core/ui/Text';

import { flattenTree, monitorParamsOf, type DeviceSearchEntry } from './deviceEntries';
import type { MonitorVariant } from './endpoints';
import { LiveMeasures, type MeasureRow } from './LiveMeasures';
import { MonitorDeviceTree } from './MonitorDeviceTree';
import { pollDeviceMeasureData, queryDeviceMonitorConfig, queryDeviceTree } from './queries';

const titles: Record<MonitorVariant, string> = { default: '实时监控', 'high-precision': '秒级曲线' };

/** The standard measures, whatever the device, and then those that are its own. */
function useMeasureRows(deviceId: number): MeasureRow[] {
  const { data: configured } = useQuery(queryDeviceMonitorConfig(deviceId));
  const { data, isError } = useQuery(pollDeviceMeasureData(deviceId));
  // After a failed poll the last values would pass for live ones.
  const current = isError ? undefined : data;
  return useMemo(() => {
    // Without current values the map is empty. The rows then stay in place and only their values
    // are undefined.
    const values = new Map(current?.map(({ measuretag, value }) => [measuretag, value]));
    // Drops configured measures that the standard list already has, so no key occurs twice.
    const own = (configured ?? []).filter(({ measureTag }) => !MonitorMeasureItemMap[measureTag]);
    const measures: MeasureRow[] = [...MonitorMeasureItemList, ...own.map(({ measureTag, name }) => ({ key: measureTag, name }))];
    // The state is not always a breaker's: of an inverter it tells whether it runs, of a meter whether it is online.
    const stateName = configured?.find(({ measureTag }) => measureTag === STATE_TAG)?.name;
    // The configured name replaces the standard one for the state row alone; an empty or missing
    // name falls back to the standard. Measures of the device's own carry no unit.
    return measures.map(({ key, name, unit }) => ({ key, name: (key === STATE_TAG && stateName) || name, unit, value: values.get(key) }));
  }, [configured, current]);
}

interface DeviceProps {
  deviceId: number;
  variant: MonitorVariant;
  path?: string;
  measureTag?: string;
}

/**
 * Mounted only when an id is known, so the hook that polls does not run without a device.
 */
function Device({ deviceId, variant, path, measureTag }: DeviceProps) {
  return (
    <LiveMeasures deviceId={deviceId} rows={useMeasureRows(deviceId)} variant={variant} firstTag={measureTag}>
      {path ? <Text className="text-sm text-muted-foreground">{path}</Text> : null}
      <SectionTitle size="sm">基本信息</SectionTitle>
    </LiveMeasures>
  );
}

/** Takes the first device of the tree, as soon as that has loaded. */
function NoDevice({ variant, onFound }: { variant: MonitorVariant; onFound: (entry: DeviceSearchEntry) => void }) {
  const { data: roots, isPending, error } = useQuery(queryDeviceTree(variant));
  // Undefined while the tree loads and also when it holds no device.
  const first = useMemo(() => roots && flattenTree(roots)[0], [roots]);
  // Reporting the device changes the navigation parameters, which must not happen during
  // rendering, hence the effect.
  useEffect(() => {
    if (first) onFound(first);
  }, [first, onFound]);
  // Once a device is found, the loading state stays until the new parameters replace this view.
  // The request to choose a device thus appears only for a tree that loaded without any.
  return (
    <Fallback>
      <FallbackResponse isPending={isPending || Boolean(first)} error={error} description="请选择设备" />
    </Fallback>
  );
}

/** The live values of one device. Another device replaces the parameters, and opens no further screen. */
export function DeviceMonitorPage() {
  const params = useUnnormalizeParams<Record<'deviceId' | 'variant' | 'path' | 'measureTag', string>>();
  // Any other value, a missing one included, counts as the default variant.
  const variant = params.variant === 'high-precision' ? params.variant : 'default';
  // Accepts 1 to 15 digits. The largest, 999999999999999, lies below 2^53, so the conversion to a
  // number stays exact. A missing id or one such as '12a' gives undefined, and the first device of
  // the tree is taken.
  const deviceId = /^\d{1,15}$/.test(params.deviceId ?? '') ? Number(params.deviceId) : undefined;
  const navigation = useNavigation<NavigationProp<ParamListBase>>();
  // setParams merges into the parameters of this screen, so those that the entry does not bring
  // keep their values.
  const show = useFunc((entry: DeviceSearchEntry) => navigation.setParams(monitorParamsOf(entry)));
  // The sheet closes on the tree's selection change, while the device itself changes through
  // onNodeSelect; both callbacks are needed for a switch.
  const [isSwitching, setIsSwitching] = useState(false);
  return (
    <>
      <Stack.Screen
        options={{ title: titles[variant], headerRight: () => <HeaderButton onPress={() => setIsSwitching(true)}>切换</HeaderButton> }}
      />
      {deviceId === undefined ? (
        <NoDevice variant={variant} onFound={show} />
      ) : (
        <Device deviceId={deviceId} variant={variant} path={params.path} measureTag={params.measureTag} />
      )}
      <BottomSheet open={isSwitching} onOpenChange={setIsSwitching} snapPoints="70%">
        <BottomSheetContent>
          <BottomSheetHeader>
            <BottomSheetTitle>切换设备</BottomSheetTitle>
          </BottomSheetHeader>
          <MonitorDeviceTree
            variant={variant}
            selectedIds={deviceId === undefined ? [] : [String(deviceId)]}
            onSelectionChange={() => setIsSwitching(false)}
            onNodeSelect={show}
            renderScrollComponent={SheetScrollElement}
          />
        </BottomSheetContent>
      </BottomSheet>
    </>
  );
}
