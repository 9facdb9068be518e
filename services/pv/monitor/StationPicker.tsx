import { useEffect, useState } from 'react';

import { useAnalysis } from '~/core/analysis/useAnalysis';
import type { OwnerPickerProps } from '~/core/measure/measureState';
import { ListPicker } from '~/core/pick/ListPicker';
import { useAppSelector } from '~/core/store/hooks';

import { getStationChoices, type EpowerStationInfo } from '../endpoints';

/** It starts with the first station whose collectors are known, so that something shows at once. */
export function StationPicker({ style, isPending, onValueChange }: OwnerPickerProps<string>) {
  const { data: stations, loading, retry } = useAnalysis(getStationChoices, { start: 0, limit: 100, name: '' });
  const first = useAppSelector(({ pv }) => stations?.find(({ id }) => pv.season2resource.orgDcu[id]?.length) ?? stations?.[0]);
  // In a record, since picking the same station again is reported too.
  const [picked, setPicked] = useState<{ station: EpowerStationInfo }>();
  if (!picked && first) setPicked({ station: first });
  useEffect(() => picked && onValueChange(picked.station), [picked, onValueChange]);
  return (
    <ListPicker
      items={stations}
      loading={loading}
      retry={retry}
      value={picked?.station}
      onValueChange={station => setPicked({ station })}
      word="请选择光伏电站"
      isPending={loading || isPending}
      style={style}
    />
  );
}
