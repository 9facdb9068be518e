/*
 * Lists a customer's assets page by page and hands the pressed row over to the detail screen. On
 * mounting, the screen loads the asset conditions into the store; the organisation shown is the
 * user's pick or, before any pick, the first one the selector finds. Its orgNo is both the key and
 * the request parameter of the list, so a change of customer remounts the list instead of mixing
 * two customers' pages.
 */
import { useEffect, useState } from 'react';
import { Text, View } from 'react-native';

import { call } from '~/core/api/call';
import { Picker } from '~/core/form/Picker';
import { darkText, lightText, primary, separator } from '~/core/kit/colors';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { TouchableView } from '~/core/kit/TouchableView';
import { VirtualList } from '~/core/list/VirtualList';
import { handOver, useNavigation } from '~/core/navigation/navigation';
import { usePagingListState } from '~/core/paging/usePagingListState';
import { OrgRow } from '~/core/people/OrgRow';
import { useAppDispatch, useAppSelector } from '~/core/store/hooks';
import { FireAssetManageSelector, loadFireAssetManageCondition } from '~/services/fire-asset-manage/slice';
import { usePickFireOrg, type FireOrg } from '~/services/fire-asset-manage/usePickFireOrg';

import { assetStateOf } from './assetStates';
import { queryAssetStatusList, type FireAssetRtInfo } from './endpoints';

/**
 * Stands outside the list, so it stays put while the rows scroll. It lines up with them because
 * both use the same station, asset and state widths.
 */
const Columns = () => (
  <View style={[styles.row, styles.head]}>
    <Text style={[styles.station, styles.heading]}>配电房</Text>
    <Text style={[styles.asset, styles.heading]}>设备名称</Text>
    <Text style={[styles.state, styles.heading]}>状态</Text>
  </View>
);

function AssetRow({ asset, isLast, onPress }: { asset: FireAssetRtInfo; isLast: boolean; onPress: () => void }) {
  const { word, color } = assetStateOf(asset.status);
  return (
    <TouchableView role="button" onPress={onPress} style={[styles.row, styles.body, isLast && styles.last]}>
      <Text style={styles.station}>{asset.stationName}</Text>
      <Text style={styles.asset}>{asset.assetName}</Text>
      <Text style={[styles.state, { color }]}>{word}</Text>
    </TouchableView>
  );
}

function AssetList({ subBuroNo }: { subBuroNo?: string }) {
  const { navigate } = useNavigation();
  const [list] = usePagingListState<FireAssetRtInfo>({
    // With no customer yet, the missing number short-circuits to [] and no request goes out; a
    // falsy reply ends as [] too.
    request: async (start, limit, options) => (subBuroNo && (await call(queryAssetStatusList, { start, limit, subBuroNo }, options))) || [],
  });
  // The heading stays hidden for an empty list. With 20 loaded rows index 19 gets the rounded
  // bottom corners, and the rounding moves on as further rows arrive.
  const count = list.data?.length ?? 0;
  return (
    <>
      {count > 0 && <Columns />}
      <VirtualList
        {...list}
        keyExtractor={({ assetId }) => assetId}
        renderItem={({ item, index }) => (
          <AssetRow
            asset={item}
            isLast={index === count - 1}
            onPress={() => navigate('AssetStatusDetail', handOver({ subBuroNo, ...item }))}
          />
        )}
      />
    </>
  );
}

/** The devices that watch one customer's circuits for electrical fires, each with its state. */
export function SmartElectric() {
  const dispatch = useAppDispatch();
  // The void keeps the dispatch result from reaching React, which would take a returned value for
  // a cleanup function.
  useEffect(() => void dispatch(loadFireAssetManageCondition()), [dispatch]);
  const pickOrg = usePickFireOrg();
  const [picked, setPicked] = useState<FireOrg>();
  // A pick counts only while the loaded condition has an entry for its orgNo. Without one the
  // result is undefined, not the first organisation, so the picker gets no value and the list asks
  // for nothing.
  const org = useAppSelector(state => {
    if (!picked) return FireAssetManageSelector.firstOrg(state);
    return FireAssetManageSelector.condition(state)[picked.orgNo] ? picked : undefined;
  });
  const arrow = <LegacyIonicons name="md-arrow-dropdown" size={30} color={primary} />;
  return (
    <>
      <OrgRow>
        <Picker value={org?.orgName} icon={arrow} onPress={() => pickOrg(org, setPicked)} />
      </OrgRow>
      <AssetList key={org?.orgNo} subBuroNo={org?.orgNo} />
    </>
  );
}

const cell = { fontSize: 14, color: darkText };

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 8, marginHorizontal: 8, padding: 12, backgroundColor: 'white' },
  head: { marginTop: 8, borderTopLeftRadius: 8, borderTopRightRadius: 8 },
  body: { minHeight: 48, borderTopWidth: StyleSheet.hairlineWidth, borderColor: separator },
  last: { borderBottomLeftRadius: 8, borderBottomRightRadius: 8 },
  heading: { color: lightText, fontWeight: 'normal' },
  station: { ...cell, flex: 2 },
  asset: { ...cell, flex: 3 },
  state: { ...cell, width: 32, fontWeight: 'bold', textAlign: 'center' },
});
