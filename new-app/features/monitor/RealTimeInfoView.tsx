import { skipToken } from '@tanstack/react-query';
import { useEffect } from 'react';
import { ScrollView } from 'react-native';

import { Empty } from '~/core/kit/Empty';
import { useNavigation, useNavigationParam } from '~/core/navigation/navigation';
import { useRequest } from '~/core/query/useRequest';
import { useFunc } from '~/core/tools/reactHooks';
import { Text } from '~/core/ui/Text';

import { DetailRow } from './DetailRow';
import { getMeasureTags, getMeasureValues, type MeasureTag } from './endpoints';
import { formatNumber } from './valueUnitChange';

export function RealTimeInfoView({ deviceId, onChangeTab }: { deviceId?: string; onChangeTab: (index: number) => void }) {
  const device = deviceId ? { id: deviceId } : skipToken;
  const [tags, values] = [useRequest(getMeasureTags, device), useRequest(getMeasureValues, device)];

  const { setParams } = useNavigation();
  const choose = useFunc(({ measuretag, measurename, unit }: MeasureTag) => setParams({ tag: measuretag, tagName: measurename, unit }));
  const [chosen, first] = [useNavigationParam('tag'), values.data && tags.data?.[0]];
  useEffect(() => {
    if (first && !chosen) choose(first);
  }, [first, chosen, choose]);

  if (!tags.data || !values.data) {
    const error = tags.error ?? values.error;
    const retry = () => void Promise.all([values.mutate(), tags.error && tags.mutate()]);
    return <Empty text="没有数据" loading={Boolean(deviceId) && !error} error={error} retry={Boolean(error)} onRetry={retry} />;
  }
  return (
    <ScrollView>
      {tags.data.map((tag, at) => {
        const value = values.data?.find(({ measuretag }) => measuretag === tag.measuretag)?.value;
        const open = () => {
          onChangeTab(1);
          choose(tag);
        };
        return (
          <DetailRow
            key={at}
            label={
              <>
                {tag.measurename}
                <Text className="text-xs text-black/45">{` (${tag.unit || '--'})`}</Text>
              </>
            }
            value={<Text className="text-std-blue">{formatNumber(value, { missing: String(value || '--') })}</Text>}
            onPress={open}
          />
        );
      })}
    </ScrollView>
  );
}
