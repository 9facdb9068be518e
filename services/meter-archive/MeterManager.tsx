import { useMemo, useState } from 'react';
import { View } from 'react-native';

import { call } from '~/core/api/call';
import { CustomRefreshControl } from '~/core/kit/CustomRefreshControl';
import { handOver, useNavigation } from '~/core/navigation/navigation';

import { EmptyList } from './EmptyList';
import { queryMeterList, RelatedFilter } from './endpoints';
import { HeaderActions } from './HeaderActions';
import { OrgBand } from './OrgBand';
import { pageStyles } from './pageStyles';
import { RelationSwitch } from './RelationSwitch';
import { TileList } from './TileList';
import { useListOfOrg } from './useListOfOrg';

const { BINDED, UNBIND } = RelatedFilter;

export function MeterManager() {
  const { navigate } = useNavigation();
  const [status, setStatus] = useState(BINDED);
  const { band, list, pull, refresh } = useListOfOrg((orgNo = '') => call(queryMeterList, { status, orgNo }), status);
  const sections = useMemo(() => list.data && [{ groups: [list.data] }], [list.data]);
  return (
    <View style={pageStyles.page}>
      <HeaderActions title="表计管理" actions={{ 新增: () => navigate('MeterDetail', { type: 'add' }) }} />
      <OrgBand {...band} />
      <RelationSwitch filters={[BINDED, UNBIND]} value={status} onChange={setStatus} />
      <TileList
        sections={sections}
        textOf={({ name }) => name}
        onPress={({ meteraddr: addr, meterid: id }) =>
          navigate(status === BINDED ? 'UnbindMeterRelation' : 'BindMeterRelation', handOver({ addr, id }))
        }
        refreshControl={<CustomRefreshControl {...pull} />}
        empty={<EmptyList status={list.status} onRetry={() => refresh()} />}
      />
    </View>
  );
}
