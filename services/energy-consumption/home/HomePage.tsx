import { Image, View } from 'react-native';

import { AnalysisView } from '~/core/analysis/AnalysisView';
import { useAnalysis } from '~/core/analysis/useAnalysis';
import { daytypeAndTime } from '~/core/energy/commonDateTypeConfig';
import { CustomRefreshControl } from '~/core/kit/CustomRefreshControl';
import { useTheme } from '~/core/kit/ThemeProvider';
import { onceShown } from '~/core/navigation/onceShown';
import { withAuthCheck } from '~/core/people/withAuthCheck';
import { PeriodKinds } from '~/core/period/PeriodBar';
import { usePeriod } from '~/core/period/usePeriod';

import header from '../img/home_page_header.png';
import { Block, BlockTitle, Page } from '../layout';
import { FactoryPicker } from '../pickers/FactoryPicker';
import { useFactory } from '../pickers/useFactory';
import { getFee } from './endpoints';
import { FeeSummary } from './FeeSummary';

function Home() {
  const { color_navigation_header: backgroundColor } = useTheme();
  const [factory, setFactory, factories] = useFactory();
  const period = usePeriod();
  const fee = useAnalysis(getFee, { facid: factory?.id, daytype: daytypeAndTime(period).daytype }, { waitsFor: [factories] });
  return (
    <Page
      hud={[fee]}
      showsVerticalScrollIndicator={false}
      refreshControl={<CustomRefreshControl loading={fee.loading} error={fee.error} onRefresh={fee.retry} />}
    >
      <View>
        <Image source={header} style={{ width: '100%', height: 'auto', aspectRatio: 375 / 130, backgroundColor }} />
        <Block>
          <FactoryPicker value={factory} onValueChange={setFactory} />
        </Block>
      </View>
      <Block last>
        <BlockTitle title="综合">
          <PeriodKinds period={period} />
        </BlockTitle>
        <AnalysisView analysis={fee} spinner={false}>
          {record => <FeeSummary record={record} kind={period.kind} />}
        </AnalysisView>
      </Block>
    </Page>
  );
}

export const HomePage = withAuthCheck(onceShown(Home), '', '/exFactory/gcnhsy1.htm');
