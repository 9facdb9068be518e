import { useState } from 'react';
import { Text } from 'react-native';

import { AnalysisChart } from '~/core/analysis/AnalysisChart';
import { AnalysisView } from '~/core/analysis/AnalysisView';
import { useAnalysis } from '~/core/analysis/useAnalysis';
import { barOption } from '~/core/chart/plotOption';
import { ScrollView } from '~/core/chart/ScrollView';
import { notifyError } from '~/core/kit/errorNotice';
import { ListItem } from '~/core/kit/ListItem';
import { periodText } from '~/core/period/period';
import { PeriodBar } from '~/core/period/PeriodBar';
import { usePeriod } from '~/core/period/usePeriod';
import { ListPicker } from '~/core/pick/ListPicker';
import { useLoadedChoice } from '~/core/pick/useListChoice';
import { delay } from '~/core/tools/basics';

const getShops = { name: 'gallery/shops', load: () => delay(800).then(() => [{ name: '注塑车间' }, { name: '装配车间' }]) };

const getUse = {
  name: 'gallery/use',
  async load({ shop, time, fails }: { shop?: string; time: string; fails: boolean }) {
    await delay(800);
    if (fails) throw new Error('服务器开小差了');
    return { title: `${shop} ${time}`, values: [3, 7, 5, 4].map(share => share * time.length) };
  },
};

const draw = ({ values }: { values: number[] }) =>
  barOption({ categories: ['尖', '峰', '平', '谷'], series: [{ name: '电量', values }], measure: 'kWh', barWidth: '40%' });

export default function Analyses() {
  const [fails, setFails] = useState(false);
  const shop = useLoadedChoice(getShops, undefined);
  const period = usePeriod();
  const args = { shop: shop.value?.name, time: periodText(period), fails };
  const keeping = useAnalysis(getUse, args, { waitsFor: [shop], keepsResult: true, onError: notifyError });
  const clearing = useAnalysis(getUse, args, { waitsFor: [shop] });
  return (
    <ScrollView contentContainerStyle={{ gap: 12, padding: 12, backgroundColor: 'white' }}>
      <ListPicker {...shop} placeHolder="请选择车间" title="选择车间" preselect />
      <PeriodBar period={period} />
      <ListItem title="请求失败" switch={{ value: fails, onValueChange: setFails }} />
      <AnalysisChart analysis={keeping} draw={draw} height={200} />
      <AnalysisView analysis={clearing}>{({ title }) => <Text>{title}</Text>}</AnalysisView>
    </ScrollView>
  );
}
