import { useQuery } from '@tanstack/react-query';
import { Stack } from 'expo-router';
import { useMemo, useState } from 'react';
import { View } from 'react-native';

import { queryOf } from '~/core/api/call';
import { useToday } from '~/core/date/useToday';
import { Empty } from '~/core/kit/Empty';
import { SafeAreaView } from '~/core/kit/SafeAreaView';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { VirtualList } from '~/core/list/VirtualList';
import { useNavigation } from '~/core/navigation/navigation';
import { useUntilLeft, type UntilLeft } from '~/core/navigation/useUntilLeft';
import { failureOf } from '~/core/paging/pagedLoad';
import { AddButton } from '~/core/workflow/AddButton';

import { dateRangeList, daysOf } from './dateRangeList';
import { DOWNLOAD_BASE, querySybgBaseInfo } from './endpoints';
import { deleteEntry, downloadEntry, editEntry, submitEntry, verifyEntry } from './menuEntries';
import { TestReportStatus, type TestReportBaseInfo } from './records';
import { reloadReports } from './reload';
import { ReportCard } from './ReportCard';
import { TestReportTags } from './TestReportTags';
import { useDownload, type Download } from './useDownload';

const statuses = [
  { key: undefined, title: '全部' },
  { key: TestReportStatus.filling, title: '填报' },
  { key: TestReportStatus.inReview, title: '审核中' },
  { key: TestReportStatus.reviewed, title: '已审核' },
];

const header = { title: '试验报告', headerRight: () => <AddButton detail="TestReportDetail" /> };

/** The reports whose tests fall on the chosen days. */
export function TestReportList() {
  const [status, setStatus] = useState<string>();
  const [range, setRange] = useState<string | undefined>('this-month');
  const { data, error, isFetching, refetch } = useQuery(queryOf(querySybgBaseInfo, daysOf(range, useToday())));
  const shown = useMemo(() => data?.filter(report => !status || report.status === status), [data, status]);
  const untilLeft = useUntilLeft();
  const [download, cover] = useDownload(DOWNLOAD_BASE);
  return (
    <View style={styles.screen}>
      <Stack.Screen options={header} />
      <TestReportTags tags={statuses} active={status} onPress={setStatus} />
      <TestReportTags tags={dateRangeList} active={range} onPress={key => setRange(key === range ? undefined : key)} />
      <VirtualList
        key={`${status} ${range}`}
        data={shown}
        keyExtractor={({ uuid }, at) => uuid ?? String(at)}
        renderItem={({ item }) => <TestReportItem item={item} download={download} untilLeft={untilLeft} />}
        ListEmptyComponent={<Empty text="暂无数据" loading={isFetching} error={failureOf(data, error)} onRetry={() => void refetch()} />}
        ListFooterComponent={shown?.length ? <SafeAreaView style={styles.end} /> : null}
      />
      {cover}
    </View>
  );
}

interface ItemProps {
  item: TestReportBaseInfo;
  download: Download;
  /** Of the list, where a card comes and goes with scrolling. */
  untilLeft: UntilLeft;
}

function TestReportItem({ item, download, untilLeft }: ItemProps) {
  const { navigate } = useNavigation();
  const { uuid, bh, status, statusmc, symc, syrq, khmc } = item;
  const open = (enable: boolean) => navigate('TestReportDetail', { item, enable });
  const entries = [
    ...(status === TestReportStatus.filling
      ? [editEntry(() => open(true)), submitEntry(item, untilLeft), deleteEntry(item, untilLeft, '删除', reloadReports)]
      : []),
    ...(status === TestReportStatus.inReview ? [verifyEntry(() => navigate('TestReportVerify', { item }))] : []),
    downloadEntry(() => download(uuid)),
  ];
  return (
    <ReportCard
      uuid={uuid}
      title={bh}
      tag={statusmc}
      facts={{ 试验名称: symc, 试验时间: syrq }}
      footer={khmc}
      subject={symc}
      entries={entries}
      onPress={() => open(false)}
    />
  );
}

const styles = StyleSheet.create({ screen: { flex: 1 }, end: { marginTop: 8 } });
