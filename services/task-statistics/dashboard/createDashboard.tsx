/*
 * Builds a statistics screen from a description of its calls and figures. The chosen period feeds
 * the loader, which gathers the replies of all calls into one summary; the cards are then drawn
 * from that summary. A press on a figure or on 更多 leaves for a list, taking the chosen period
 * along for the rankings, and whatever params blocks supplied for the figures.
 */
import { useState } from 'react';
import { ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { AnalysisEmpty } from '~/core/analysis/AnalysisView';
import { useHeldAnalysis } from '~/core/analysis/useHeldAnalysis';
import { call } from '~/core/api/call';
import type { Endpoint } from '~/core/api/endpoint';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { useTheme } from '~/core/kit/ThemeProvider';
import { useNavigation } from '~/core/navigation/navigation';
import type { Loader } from '~/core/query/useRequest';

import { dateLimitNames, StatisticsDateLimit } from '../dateLimit';
import type { OfPeriod } from '../endpoints';
import { rankings, type RankingParams, type RankingType } from '../rankings';
import { ButtonGroup } from './ButtonGroup';
import { DistributionRanking, type Ranked } from './DistributionRanking';
import { FlowStatusBlock } from './FlowStatusBlock';

/**
 * The least that a summary must hold, since the Top5 pages read both parts on every dashboard.
 */
type Tops = Record<'factory' | 'user', Ranked[]>;

/** A figure with parameters opens the dashboard's query list with them. */
type Block = [title: string, figures: [name: string, value: number | string, color: string, query?: object][]];

interface DashboardKind<Summary> {
  /** The rankings that 更多 opens. */
  type: RankingType;
  /** Sent one after the other, in this order. */
  calls: { [Part in keyof Summary]: Endpoint<OfPeriod, Summary[Part]> };
  /** The route of its query list. */
  query: string;
  /**
   * NoInfer makes calls alone decide the type of the summary, so a part that is misspelt here is a
   * type error instead of widening it.
   */
  blocks: (summary: NoInfer<Summary>, dateLimit: StatisticsDateLimit) => Block[];
}

/**
 * The keys pick the part of the summary to show, and factory also sets isFactory for the full
 * ranking.
 */
const sides = [
  { key: 'factory', title: '单位 Top5', whose: '用电单位' },
  { key: 'user', title: '人员 Top5', whose: '用户' },
] as const;

/** Makes the screen that sums up a kind of record for this week, month or year. */
export function createDashboard<Summary extends Tops>({ type, calls, query, blocks }: DashboardKind<Summary>) {
  const loader: Loader<OfPeriod, Summary> = {
    name: `${type}-statistics`,
    async load(period, options) {
      const summary: Partial<Summary> = {};
      // Each call waits for the one before it. If one fails, the rest are not sent and no partial
      // summary gets out, which is what makes the cast below hold.
      for (const part in calls) summary[part] = await call(calls[part], period, options);
      return summary as Summary;
    },
  };

  // Defined beside Dashboard and not inside it: a component made anew on each render would be
  // remounted and lose the page that the ranking is on.
  function Cards({ summary, dateLimit }: { summary: Summary; dateLimit: StatisticsDateLimit }) {
    const { navigate } = useNavigation();
    const paddingBottom = useSafeAreaInsets().bottom + useTheme().v_spacing_sm;
    const pages = sides.map(({ key, title, whose }) => {
      const more: RankingParams = { type, dateLimit, isFactory: key === 'factory', title: `${whose}${rankings[type].subject}情况` };
      return { key, title, data: summary[key], onPressMore: () => navigate('RankingList', more) };
    });
    return (
      <ScrollView contentContainerStyle={{ paddingBottom }}>
        <DistributionRanking data={pages} />
        {blocks(summary, dateLimit).map(([title, figures]) => {
          // Figures without params get no onPress and stay inert; the others open the query list
          // with their params.
          const row = figures.map(([name, value, valueColor, params]) => ({
            name,
            value: String(value),
            valueColor,
            onPress: params && (() => navigate(query, params)),
          }));
          return <FlowStatusBlock key={title} title={title} data={[row]} />;
        })}
      </ScrollView>
    );
  }

  return function Dashboard() {
    // Doubles as the index of the button bar, because dateLimitNames is ordered by the periods'
    // numbers: pressing the second button sets 1, which is MONTH.
    const [dateLimit, setDateLimit] = useState<StatisticsDateLimit>(StatisticsDateLimit.WEEK);
    const [summary, analysis] = useHeldAnalysis(loader, { dateLimit });
    return (
      <View style={styles.screen}>
        <ButtonGroup buttons={dateLimitNames} index={dateLimit} onIndexChange={index => setDateLimit(index as StatisticsDateLimit)} />
        {summary ? <Cards summary={summary} dateLimit={dateLimit} /> : <AnalysisEmpty analysis={analysis} />}
      </View>
    );
  };
}

const styles = StyleSheet.create({ screen: { flex: 1 } });
