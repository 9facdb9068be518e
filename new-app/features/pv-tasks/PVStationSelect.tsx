import { useQuery } from '@tanstack/react-query';

import { ChoiceSheet } from '~/core/ui/ChoiceSheet';
import type { PressableProps } from '~/core/ui/Pressable';

import type { PVStation } from './endpoints';
import { queryPVStationList } from './queries';

interface PVStationSelectProps extends PressableProps {
  /** "filter" offers "全部" first. */
  variant?: 'filter';
  /** The id of the chosen station. */
  value?: string | null;
  onChange: (station: PVStation | null) => void;
}

/** Opens the stations in a sheet. Its children show the choice. */
export function PVStationSelect({ variant, onChange, ...props }: PVStationSelectProps) {
  const stations = useQuery(queryPVStationList());
  return (
    <ChoiceSheet
      {...props}
      title="选择站点"
      emptyText="无站点数据"
      offersAll={variant === 'filter'}
      query={stations}
      options={stations.data?.map(({ id, name }) => ({ value: id, label: name }))}
      onChange={chosen => onChange(stations.data?.find(({ id }) => id === chosen) ?? null)}
    />
  );
}
