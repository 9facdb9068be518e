/*
 * Draws the electricity of one unit split by item: the shares of the items, and below them a
 * ranking for the one item chosen in the segments. The unit and the period feed both requests,
 * while the chosen item goes into the ranking alone, so a tap on a segment leaves the query of the
 * shares as it was. Without a unit neither query is formed.
 */
import { skipToken } from '@tanstack/react-query';
import { useState } from 'react';

import { AnalysisChart } from '~/core/analysis/AnalysisChart';
import { useAnalysis } from '~/core/analysis/useAnalysis';
import { barOption } from '~/core/chart/plotOption';
import { daytypeAndTime } from '~/core/energy/commonDateTypeConfig';
import { withAuthCheck } from '~/core/people/withAuthCheck';
import { usePeriod } from '~/core/period/usePeriod';

import { rankingPlot } from '../charts';
import { layout, Segments } from '../layout';
import { FactoryPicker } from '../pickers/FactoryPicker';
import { useFactory } from '../pickers/useFactory';
import { CompositionPage } from './CompositionPage';
import { getItemRanking, getItemShares, type ItemRanking } from './endpoints';

const SYSTEM_ITEM_TYPES = [
  { id: '10', name: '暖通系统' },
  { id: '20', name: '照明插座' },
  { id: '30', name: '动力系统' },
  { id: '40', name: '特殊用电' },
];

/**
 * A ranking without categories is handed on as null, so no plot is built from empty lists.
 */
const rankingOption = ({ cats, datas }: ItemRanking) => barOption(cats.length ? rankingPlot('用电量', 'kWh', cats, datas) : null);

function SystemAnalysis() {
  const [unit, , units] = useFactory();
  const [item, setItem] = useState(SYSTEM_ITEM_TYPES[0]!);
  const period = usePeriod();
  const when = daytypeAndTime(period);
  // skipToken holds the request back until a unit is known, since sbid cannot be filled before
  // that.
  const shares = useAnalysis(getItemShares, unit ? { sbid: unit.id, ...when } : skipToken, { waitsFor: [units] });
  const ranking = useAnalysis(getItemRanking, unit ? { sbid: unit.id, zbtype: item.id, ...when } : skipToken, { waitsFor: [units] });
  return (
    <CompositionPage word="分项" period={period} shares={shares} bar={<FactoryPicker style={layout.fill} />}>
      <Segments options={SYSTEM_ITEM_TYPES} value={item} onValueChange={setItem} />
      <AnalysisChart analysis={ranking} draw={rankingOption} height={200} />
    </CompositionPage>
  );
}

export const System = withAuthCheck(SystemAnalysis, 'architectureSystem');
