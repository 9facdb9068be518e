import { skipToken } from '@tanstack/react-query';

import { AnalysisChart } from '~/core/analysis/AnalysisChart';
import { useAnalysis } from '~/core/analysis/useAnalysis';
import { emptyOption } from '~/core/chart/emptyOption';
import { barOption } from '~/core/chart/plotOption';
import { daytypeAndTime } from '~/core/energy/commonDateTypeConfig';
import { Divider } from '~/core/kit/Divider';
import { withAuthCheck } from '~/core/people/withAuthCheck';
import { PeriodBar } from '~/core/period/PeriodBar';
import { usePeriod } from '~/core/period/usePeriod';

import { Block, BlockTitle, Page, PickerPair } from '../layout';
import { FactoryEnergyTypePicker, useEnergyType } from '../pickers/FactoryEnergyTypePicker';
import { FactoryPicker } from '../pickers/FactoryPicker';
import { useFactory } from '../pickers/useFactory';
import { KEEPING, measureOf } from './common';
import { getItemUse, getRanking, type RankEntry } from './endpoints';
import { itemDetailOption } from './itemDetailOption';

const rankingOption = (entries: RankEntry[], unit?: string) =>
  entries.length
    ? barOption({
        categories: entries.map(entry => entry.name),
        series: [{ name: '能耗', values: entries.map(entry => entry.value) }],
        measure: measureOf(unit),
        barWidth: '40%',
      })
    : emptyOption();

function TotalAnalysis() {
  const [factory, setFactory, factories] = useFactory();
  const kind = useEnergyType(factory);
  const rankingPeriod = usePeriod();
  const itemPeriod = usePeriod();
  const settings = { ...KEEPING, waitsFor: [factories] };
  const ranking = useAnalysis(
    getRanking,
    factory && kind.value ? { facid: factory.id, ...daytypeAndTime(rankingPeriod), energytype: kind.value.id } : skipToken,
    settings,
  );
  const items = useAnalysis(getItemUse, factory ? { facid: factory.id, ...daytypeAndTime(itemPeriod) } : skipToken, settings);
  return (
    <Page hud={[ranking, items]}>
      <Block>
        <PickerPair>
          <FactoryPicker value={factory} onValueChange={setFactory} />
          <FactoryEnergyTypePicker {...kind} />
        </PickerPair>
      </Block>
      <Block>
        <BlockTitle title="能耗排名" />
        <Divider />
        <PeriodBar period={rankingPeriod} />
        <AnalysisChart analysis={ranking} draw={rankingOption} given={kind.value?.unit} height={200} spinner={false} />
      </Block>
      <Block last>
        <BlockTitle title="分项用电" />
        <Divider />
        <PeriodBar period={itemPeriod} />
        <AnalysisChart analysis={items} draw={itemDetailOption} height={180} spinner={false} />
      </Block>
    </Page>
  );
}

export const Total = withAuthCheck(TotalAnalysis, 'totalAnalysis');
