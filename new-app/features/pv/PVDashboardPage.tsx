import { router } from 'expo-router';
import { Fragment, useState } from 'react';

import { normalizeParams, useNavigation } from '~/core/navigation/navigation';
import { useRefreshedRequest } from '~/core/query/useRefreshedRequest';
import { Pressable } from '~/core/ui/Pressable';

import { AlarmProfile } from './AlarmProfile';
import { PowerChart } from './DashboardChart';
import { Block, ContentContainer, ContentItem, DashboardFrame, TitleHead } from './dashboardPieces';
import { getOnlineProfile, getPowerProfile, getPowerStationProfile, type PeriodQuery } from './endpoints';
import { EnergyFigures } from './EnergyFigures';
import { PeriodSwitch, usePeriodQuery } from './PeriodSwitch';
import { rankings, type Ranking } from './rankings';
import { SortTable } from './SortTable';
import { StationSelectDialog } from './StationSelectDialog';

function Header() {
  const { data } = useRefreshedRequest(getPowerStationProfile, {});
  const [open, setOpen] = useState(false);
  return (
    <Block>
      <ContentContainer className="mt-0">
        <ContentItem variant="link" name="光伏电站(个)" value={data?.powerStationCount} onPress={() => setOpen(true)} />
        <ContentItem name="装机容量(kWp)" value={data?.capacity} />
        <ContentItem name="逆变器(台)" value={data?.inverterCount} />
      </ContentContainer>
      <StationSelectDialog
        open={open}
        onOpenChange={setOpen}
        onSelectChange={station => router.push({ pathname: '/pv/dashboard/station', params: normalizeParams({ station }) })}
      />
    </Block>
  );
}

function RankingEnds({ ranking: { screen, row, title, shortTitle, unit }, query }: { ranking: Ranking; query: PeriodQuery }) {
  const { data } = useRefreshedRequest(row, query);
  const { navigate } = useNavigation();
  const ends = [
    { name: `${title}排名(前五)`, order: 'up', rows: data?.slice(0, 5) },
    { name: `${title}排名(后五)`, order: 'down', rows: data?.slice(-5).reverse() },
  ];
  return ends.map(({ name, order, rows }) => (
    <Fragment key={order}>
      <TitleHead title={name} />
      <Pressable testID={name} onPress={() => navigate(screen, { order })} className="mt-3">
        <SortTable badges data={rows} descend={order === 'down'} placeName="排名" valueName={shortTitle} valueUnit={unit} />
      </Pressable>
    </Fragment>
  ));
}

function PowerProfile() {
  const [period, query] = usePeriodQuery();
  const { data } = useRefreshedRequest(getPowerProfile, query);
  return (
    <Block title="电能">
      <PeriodSwitch period={period} />
      <EnergyFigures query={query} generated={data?.powerGeneration} />
      <TitleHead title="发电量" />
      <PowerChart {...query} />
      {rankings.map(ranking => (
        <RankingEnds key={ranking.screen} ranking={ranking} query={query} />
      ))}
    </Block>
  );
}

function OnlineProfile() {
  const { data } = useRefreshedRequest(getOnlineProfile, {});
  const { navigate } = useNavigation();
  const open = (params: object) => () => navigate('DNMonitorList', params);
  return (
    <ContentContainer>
      <ContentItem name="全部离线电站" value={data?.allOffLineCount} unit="(个)" onPress={open({ off: '离线' })} />
      <ContentItem name="部分离线电站" value={data?.partOffLineCount} unit="(个)" onPress={open({ partOff: '部分离线' })} />
      <ContentItem name="逆变器离线" value={data?.offLineInveterCount} unit="(个)" />
    </ContentContainer>
  );
}

export const PVDashboardPage = () => (
  <DashboardFrame>
    <Header />
    <PowerProfile />
    <Block title="运维">
      <AlarmProfile />
      <TitleHead title="在线情况" />
      <OnlineProfile />
    </Block>
  </DashboardFrame>
);
