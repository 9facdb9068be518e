/*
 * Shows one transformer: its general data, then its measured values, which are polled. The work
 * goes in two steps. The page looks up the transformer by the id in the route, and only when it is
 * found does the detail part mount and start polling with the device's `sbid`. Until each step has
 * its data, a fallback takes the place of the content.
 */
import { useQuery } from '@tanstack/react-query';
import { router } from 'expo-router';

import { useNavigationParam } from '~/core/navigation/navigation';
import { Fallback, FallbackResponse } from '~/core/ui/Fallback';
import { InfoRows } from '~/core/ui/InfoRow';
import { SectionTitle } from '~/core/ui/SectionTitle';
import type { DeviceMeasureItem } from '~/new-app/features/device-monitor/endpoints';
import { LiveMeasures, type MeasureRow } from '~/new-app/features/device-monitor/LiveMeasures';
import { pollDeviceMeasureData } from '~/new-app/features/device-monitor/queries';

import { NORMAL_STATUS, type Transformer } from './endpoints';
import { queryTransformerById } from './queries';

/** Voltage, current, power and temperature of each phase, and the total power and power factor. */
const SHOWN_TAG = /(^|_)([uipt][abc]|pt|pft)$/i;

/**
 * The tag has to end in a known name that stands alone or follows an underscore, in either case of
 * letters: "x_Ua" is shown, "xua" and "ua_max" are not.
 */
const shownRows = (items: DeviceMeasureItem[]): MeasureRow[] =>
  items
    .filter(({ measuretag }) => SHOWN_TAG.test(measuretag))
    .map(({ measuretag, measurename, value, unit }) => ({ key: measuretag, name: measurename, value, unit }));

function Detail({ transformer: { sbid, sbmc, dwmc, alarmstatus, edrl } }: { transformer: Transformer }) {
  // `shownRows` lives outside the component, so the query library can reuse its result until the
  // data changes.
  const { data: rows, isPending, error, refetch } = useQuery({ ...pollDeviceMeasureData(sbid), select: shownRows });
  // Only the lack of any rows leads to the fallback. A later poll that fails leaves the earlier
  // rows in place, and an empty list still counts as data.
  if (!rows) {
    return (
      <Fallback>
        <FallbackResponse isPending={isPending} error={error} onRetry={() => void refetch()} />
      </Fallback>
    );
  }
  // A missing or empty status is not abnormal. Only another status than the normal one is marked
  // and opens the alarms of this device.
  const isAbnormal = Boolean(alarmstatus) && alarmstatus !== NORMAL_STATUS;
  const openAlarms = () => router.navigate({ pathname: '/alarm', params: { devId: sbid } });
  return (
    <LiveMeasures deviceId={sbid} rows={rows}>
      <SectionTitle size="sm">基本信息</SectionTitle>
      <InfoRows
        rows={[
          { label: '所属企业', value: dwmc },
          { label: '设备名称', value: sbmc },
          { label: '状态', value: alarmstatus, isAbnormal, onPress: isAbnormal ? openAlarms : undefined },
          { label: '容量', value: edrl },
        ]}
      />
      <SectionTitle size="sm">参数</SectionTitle>
    </LiveMeasures>
  );
}

export function TransformerDetailPage() {
  const { data: transformer } = useQuery(queryTransformerById(useNavigationParam('id') ?? ''));
  // Looks at the data alone, so a lookup that is running, has failed or found nothing shows the
  // same message.
  if (transformer) return <Detail transformer={transformer} />;
  return (
    <Fallback>
      <FallbackResponse description="无法找到该设备，请从变压器监控页面进入" />
    </Fallback>
  );
}
