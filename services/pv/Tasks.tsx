import { Text, View } from 'react-native';

import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { ServiceBar } from '~/services/registry/ServiceBar';
import type { ServiceModule } from '~/services/registry/serviceModule';

const patrolIcon = require('../patrol/img/ic_patrol.png');

const services: readonly ServiceModule[] = [
  { key: 'PVFlaw', name: '缺陷', route: 'PVFlaw', displayIconSource: require('../flaw/img/ic_flaw.png') },
  { key: 'PVPatrol', name: '巡视', route: 'PVPatrol', displayIconSource: patrolIcon },
  { key: 'DNPVPatrol', name: '巡视（Dornel）', route: 'DNPVPatrol', displayIconSource: patrolIcon },
  { key: 'DNRepair', name: '抢修（Dornel）', route: 'DNRepair', displayIconSource: require('../repair/img/ic_repair.png') },
];

/** The tab 服务. */
export function Tasks() {
  const styles = useThemedStyles(taskStyles, []);
  return (
    <View style={styles.panel}>
      <Text style={styles.heading}>工单信息</Text>
      <ServiceBar services={services} numColumns={4} />
    </View>
  );
}

const taskStyles = styleFactory(theme => ({
  panel: { gap: theme.v_spacing_sm, padding: 16, backgroundColor: theme.fill_base },
  heading: { fontSize: theme.font_size_subhead, fontWeight: '500', color: theme.color_text_base },
}));
