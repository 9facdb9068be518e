/*
 * Draws one verdict over the cards that explain it. The useFigures hook supplies the data, health
 * and route of each figure, and the code here only chooses words, colours and layout.
 * RefreshProvider encloses the figures and hands the scroll view the props of its refresh control.
 */
import { Fragment } from 'react';
import { ScrollView, View } from 'react-native';

import { CustomRefreshControl } from '~/core/kit/CustomRefreshControl';
import { RefreshProvider } from '~/core/query/RefreshProvider';
import { Text } from '~/core/ui/Text';
import { SvgIcAlarm, SvgIcHazard } from '~/new-app/main/entrypointPictures';

import { CountCard, HalfWidth, RateCard } from './cards';
import type { AlarmOverview } from './endpoints';
import { colorOf, type Health } from './health';
import { PowerFactorGridCard } from './PowerFactorGridCard';
import { SvgHero } from './SvgHero';
import { useFigures } from './useFigures';

/**
 * The Record type demands a text for each health, so a new state does not compile until it is
 * worded here.
 */
const verdicts: Record<Health, string> = { normal: '运行良好', abnormal: '运行异常', pending: '加载中...', failed: '状态未知' };

/**
 * A pending or failed health gets the same colour from colorOf as a normal one, so without this
 * grey an unknown state would look well.
 */
const UNKNOWN_COLOR = '#94A3B8';

const Verdict = ({ verdict }: { verdict: Health }) => (
  <View className="flex-row items-center justify-center gap-4 py-2">
    <SvgHero color={verdict === 'pending' || verdict === 'failed' ? UNKNOWN_COLOR : colorOf(verdict)} />
    <Text role="heading" className="min-w-32 text-3xl font-bold">
      {verdicts[verdict]}
    </Text>
  </View>
);

/**
 * The count may be undefined, because the texts are built before the data arrives; CountCard shows
 * them only when the health is abnormal.
 */
const Count = ({ children }: { children?: number }) => <Text className="text-sm font-semibold text-std-red">{children}</Text>;

/**
 * The order here is the order in the sentence, and "as const" keeps the names literal so that they
 * can index the overview.
 */
const levels = [
  ['yzAlarmCount', '严重'],
  ['ptAlarmCount', '普通'],
  ['qwAlarmCount', '轻微'],
] as const;

/**
 * Levels with a count of zero drop out before the map, so the index counts only what is shown and
 * a comma never leads. Counts of 2, 0 and 1 read "2条严重告警，1条轻微告警".
 */
const alarmSummary = (counts?: AlarmOverview) =>
  levels
    .filter(([field]) => counts?.[field])
    .map(([field, level], at) => (
      <Fragment key={field}>
        {at > 0 && '，'}
        <Count>{counts?.[field]}</Count>条{level}告警
      </Fragment>
    ));

function Figures() {
  const { verdict, alarms, hazards, transformers, terminals, powerFactorRate, powerFactors } = useFigures();
  return (
    <View className="gap-3 p-3">
      <Verdict verdict={verdict} />
      <CountCard title="告警" figure={alarms} Picture={SvgIcAlarm} noneText="暂无告警">
        {alarmSummary(alarms.data)}
      </CountCard>
      <CountCard title="隐患" figure={hazards} Picture={SvgIcHazard} noneText="暂无隐患">
        <Count>{hazards.data}</Count>个隐患
      </CountCard>
      <View className="flex-row gap-3">
        <RateCard title="变压器" figure={transformers} caption="正常率" className="flex-1" />
        <RateCard title="物联工况" figure={terminals} caption="在线率" className="flex-1" />
      </View>
      {powerFactorRate.isWanted && (
        <HalfWidth>
          <RateCard title="功率因数" figure={powerFactorRate} caption="正常率" />
        </HalfWidth>
      )}
      {powerFactors.isWanted && <PowerFactorGridCard items={powerFactors.data ?? []} color={colorOf(powerFactors.health)} />}
    </View>
  );
}

/** Says whether all is well, and leads to what is not. */
export const OPSDashboard = () => (
  <RefreshProvider>
    {control => (
      <ScrollView refreshControl={<CustomRefreshControl {...control} />}>
        <Figures />
      </ScrollView>
    )}
  </RefreshProvider>
);
