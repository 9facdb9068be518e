/*
 * Draws the dashboard of one solar station, which the opener hands over as a navigation parameter.
 * The station object goes down as a prop to the header, the energy block and the operations block,
 * and what they request is asked by its id. One period, chosen in the energy block, drives the
 * figures and the charts there. The frame around the blocks gives them a shared pull to refresh.
 * Without a station none of the blocks is mounted, and the screen leaves for the dashboard of all
 * stations.
 */
import { router, useFocusEffect } from 'expo-router';

import { useHandedParam, useNavigation } from '~/core/navigation/navigation';
import { useRefreshedRequest } from '~/core/query/useRefreshedRequest';

import { AlarmProfile } from './AlarmProfile';
import { PlanChart, PowerChart, StationLoadChartOfDay, XNChart } from './DashboardChart';
import { Block, ContentContainer, ContentItem, DashboardFrame, TitleHead } from './dashboardPieces';
import { getOnlineProfile, getStationPowerProfile, type SimpleEpowerSystem } from './endpoints';
import { EnergyFigures } from './EnergyFigures';
import { PeriodSwitch, usePeriodQuery } from './PeriodSwitch';
import { StationHeader } from './StationHeader';

function StationPowerProfile({ station }: { station: SimpleEpowerSystem }) {
  const [period, query] = usePeriodQuery(station.id);
  // The charts below get the same `query` spread as props, so a switch of the period moves them
  // together with these figures. Until a reply is there `data` is undefined, and the items show
  // neither value nor unit.
  const { data } = useRefreshedRequest(getStationPowerProfile, query);
  return (
    <Block title="电能">
      <PeriodSwitch period={period} />
      <EnergyFigures query={query} generated={data?.powerGeneration} />
      <ContentContainer className="mt-6">
        <ContentItem name="利用小时" value={data?.utilizationHour} unit="h" icon={require('./img/ic_utilization.png')} />
        <ContentItem name="系统效率" value={data?.powerConversionEfficiency} unit="%" icon={require('./img/ic_efficiency.png')} />
        <ContentItem name="发电完成率" value={data?.powerCompletionRate} unit="%" icon={require('./img/ic_power_progress.png')} />
      </ContentContainer>
      {period.kind === 'day' ? (
        <>
          <TitleHead title="功率" extra="(kW)" />
          <StationLoadChartOfDay {...query} />
          <TitleHead title="发电量" />
          <PowerChart {...query} />
        </>
      ) : (
        <>
          <TitleHead title="消纳率" extra="(%)" />
          <XNChart {...query} />
          <TitleHead title="发电计划" />
          <PlanChart {...query} />
        </>
      )}
    </Block>
  );
}

function StationOnlineProfile({ station: { id, name } }: { station: SimpleEpowerSystem }) {
  const { data } = useRefreshedRequest(getOnlineProfile, { id });
  const { navigate } = useNavigation();
  // Called while rendering, it only makes the press handler; the navigation waits for the tap. The
  // status travels as the Chinese text itself.
  const open = (status: string) => () => navigate('DNStationDevice', { status, id, name });
  return (
    <ContentContainer>
      <ContentItem name="逆变器在线" value={data?.onLineInveterCount} unit="(个)" onPress={open('在线')} />
      <ContentItem name="逆变器离线" value={data?.offLineInveterCount} unit="(个)" onPress={open('离线')} />
    </ContentContainer>
  );
}

/**
 * Kept outside the component so that it stays the same function: `useFocusEffect` runs its effect
 * again whenever it gets a new one.
 */
const backToAllStations = () => router.dismissTo('/pv/dashboard');

/** After a reload in a browser the station is gone. */
function GiveWay() {
  // Leaving waits for the focus, because navigating in the middle of a render is not allowed.
  useFocusEffect(backToAllStations);
  return null;
}

export function StationDashboardPage() {
  const station = useHandedParam<SimpleEpowerSystem>('station');
  if (!station) return <GiveWay />;
  return (
    <DashboardFrame>
      <StationHeader station={station} />
      <StationPowerProfile station={station} />
      <Block title="运维">
        <AlarmProfile station={station} />
        <TitleHead title="在线情况" />
        <StationOnlineProfile station={station} />
      </Block>
    </DashboardFrame>
  );
}
