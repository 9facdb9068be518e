import { skipToken } from '@tanstack/react-query';
import { Image, View } from 'react-native';

import { AnalysisView } from '~/core/analysis/AnalysisView';
import { useAnalysis } from '~/core/analysis/useAnalysis';
import { ScrollView } from '~/core/chart/ScrollView';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { useTheme } from '~/core/kit/ThemeProvider';
import { wrapTabsNavigation } from '~/core/navigation/navigation';
import { onceShown } from '~/core/navigation/onceShown';
import { withAuthCheck } from '~/core/people/withAuthCheck';
import { ListPicker } from '~/core/pick/ListPicker';

import header from '../img/home_header.png';
import { Title } from '../layout';
import { useEnergyKind } from '../pickers/energyKinds';
import { FactoryPicker } from '../pickers/FactoryPicker';
import { useFactory } from '../pickers/useFactory';
import { loadOverview } from './endpoints';
import { OverviewFigures } from './OverviewFigures';

const HeaderTitle = () => <FactoryPicker style={styles.unit} />;

function Home() {
  const { color_navigation_header: backgroundColor } = useTheme();
  const [unit, , units] = useFactory();
  const kinds = useEnergyKind(unit);
  const kind = kinds.value;
  const overview = useAnalysis(loadOverview, unit && kind ? { dwbm: unit.id, kind } : skipToken, {
    waitsFor: [units, kinds],
  });
  return (
    <ScrollView bounces={false} showsVerticalScrollIndicator={false} contentContainerStyle={styles.page}>
      <Image source={header} style={[styles.header, { backgroundColor }]} />
      <View style={styles.content}>
        <Title text="概况">
          <ListPicker {...kinds} style={styles.kind} />
        </Title>
        <AnalysisView analysis={overview}>{data => kind && <OverviewFigures overview={data} kind={kind} />}</AnalysisView>
      </View>
    </ScrollView>
  );
}

Home.navigationOptions = { title: '首页', headerTitle: () => <HeaderTitle /> };

// Checked outside, so that the header of who may not enter has no picker to ask for units.
export const HomePage = withAuthCheck(onceShown(wrapTabsNavigation(Home)), '', '/newBuildSingle/index1.htm');

const styles = StyleSheet.create({
  page: { flexGrow: 1, backgroundColor: 'white' },
  header: { width: '100%', height: 'auto', aspectRatio: 2.2 },
  content: { flexGrow: 1, gap: 10, padding: 12 },
  unit: { width: 260, minHeight: 30, paddingVertical: 0 },
  kind: { width: 150 },
});
