import { useQuery } from '@tanstack/react-query';

import { queryOf } from '~/core/api/call';
import { useFormInstance } from '~/core/form/Form';
import { useFieldValue } from '~/core/form/useFormValue';
import { Empty } from '~/core/kit/Empty';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { useNavigation } from '~/core/navigation/navigation';
import { useUntilLeft } from '~/core/navigation/useUntilLeft';

import { querySybgChildInfoByBaseId } from './endpoints';
import { deleteEntry, downloadEntry, editEntry } from './menuEntries';
import { reloadSubReports } from './reload';
import { ReportCard } from './ReportCard';
import type { Download } from './useDownload';

/** The sub-reports of the report in the form around. */
export function SubReportList({ enable, download }: { enable: boolean; download: Download }) {
  const form = useFormInstance();
  const { navigate } = useNavigation();
  const untilLeft = useUntilLeft();
  const baseid = useFieldValue<string | undefined>('uuid');
  const { data, error, isFetching, refetch } = useQuery({
    ...queryOf(querySybgChildInfoByBaseId, { uuid: baseid }),
    enabled: Boolean(baseid),
  });
  if (!data?.length) {
    return (
      <Empty text="没有报告" loading={isFetching} error={error} onRetry={baseid ? () => void refetch() : undefined} style={styles.empty} />
    );
  }

  return data.map(values => {
    const { uuid, bh, sylx, sylxmc, syjl, sborgcmc, syrq } = values;
    const open = (mode: 'edit' | 'preview') => navigate('TestSubReport', { khid: form.getState().values.khid, values, mode });
    const changes = [editEntry(() => open('edit')), deleteEntry(values, untilLeft, 'loading...', () => reloadSubReports(baseid))];
    return (
      <ReportCard
        key={uuid}
        uuid={uuid}
        title={sylxmc}
        tag={syjl}
        facts={{ 试验编号: bh, 试验名称: sylxmc, [sylx === 'gyg' ? '试验工程' : '试验设备']: sborgcmc, 试验时间: syrq }}
        subject={sylxmc}
        entries={[...(enable ? changes : []), downloadEntry(() => download(uuid))]}
        onPress={() => open('preview')}
      />
    );
  });
}

const styles = StyleSheet.create({ empty: { backgroundColor: 'transparent' } });
