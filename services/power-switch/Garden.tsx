import { Text, View } from 'react-native';

import { useMeantRows } from '~/core/device/secondTap';
import { Button } from '~/core/kit/Button';
import { accent, darkText, lightText } from '~/core/kit/colors';
import { CustomRefreshControl } from '~/core/kit/CustomRefreshControl';
import { Divider } from '~/core/kit/Divider';
import { Empty } from '~/core/kit/Empty';
import { Loading, PureHud } from '~/core/kit/Hud';
import { Radio } from '~/core/kit/Radio';
import { Row } from '~/core/kit/Row';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { Switch } from '~/core/kit/Switch';
import { VirtualList } from '~/core/list/VirtualList';

import { HELD, IN_ARREARS, namesMeter, type FeeControlRow, type GardenBlock } from './endpoints';
import { PowerSwitchPopInner } from './PowerSwitchPopInner';
import { Operation, TableLine } from './TableLine';
import { useGarden } from './useGarden';

/** By its meter and status a row has its buttons, and each button its act. */
const actsOn = ({ meterId, status }: FeeControlRow) => `${meterId} ${status}`;

export function Garden({ data }: { data: GardenBlock }) {
  const { type, list, confirm, hold, popUp, ...garden } = useGarden(data);
  const isCutting = type === 'CUTOFF';
  const isMeant = useMeantRows(list.data?.map(actsOn));

  function operationsOf({ meterId, status }: FeeControlRow): Record<string, () => void> {
    if (!namesMeter(meterId)) return {};
    if (!isCutting) return { 上电: () => confirm(meterId) };
    if (status === HELD) return { 取消保电: () => hold(meterId, false) };
    return status === IN_ARREARS ? { 断电: () => confirm(meterId), 保电: () => hold(meterId, true) } : {};
  }

  return (
    <View style={styles.page}>
      <Row style={styles.bar}>
        <View style={styles.mark} />
        <Text style={styles.title}>欠费清单</Text>
        <Text style={styles.label}>短信通知</Text>
        <Switch aria-label="短信通知" value={garden.sendsNotices} onValueChange={garden.saveNotices} />
      </Row>
      <Divider />
      <Radio.Group value={type} onValueChange={garden.setType} disabled={garden.isBusy || Boolean(popUp)} style={styles.bar}>
        <Radio value="CUTOFF" label="断电" />
        <Radio value="SETUP" label="上电" />
      </Radio.Group>
      <TableLine t cells={['客户名称', '余额（元）', '状态']}>
        操作
      </TableLine>
      <VirtualList
        data={list.data}
        extraData={garden.isOutdated}
        refreshControl={<CustomRefreshControl loading={list.loading} error={list.data && list.error} onRefresh={() => garden.refresh()} />}
        keyExtractor={({ meterId }, at) => (namesMeter(meterId) ? String(meterId) : `#${at}`)}
        renderItem={({ item }) => (
          <TableLine cells={[item.consName ?? '', item.amount ?? '--', item.statusName ?? '']}>
            {Object.entries(operationsOf(item)).map(([title, onClick]) => (
              <Operation key={title} title={title} disabled={garden.isOutdated} onClick={() => isMeant(actsOn(item)) && onClick()} />
            ))}
          </TableLine>
        )}
        ListEmptyComponent={
          <Empty retry loading={list.loading} text={list.status === 'fail' ? '加载失败' : '无数据'} onRetry={garden.refresh} />
        }
      />
      {isCutting && (
        <View style={styles.batch}>
          <Button title="批量断电" disabled={!list.data?.some(({ status }) => status === IN_ARREARS)} onPress={() => confirm('')} />
          <Text style={styles.note}>（注：所有欠费用户批量断电）</Text>
        </View>
      )}
      <PureHud visible={garden.isBusy}>
        <Loading />
      </PureHud>
      {popUp && <PowerSwitchPopInner {...popUp} />}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: 'white' },
  bar: { gap: 8, minHeight: 44, paddingHorizontal: 12, alignContent: 'center' },
  mark: { width: 4, height: 16, borderRadius: 2, backgroundColor: accent },
  title: { flex: 1, fontSize: 16, color: darkText },
  label: { fontSize: 14, color: darkText },
  batch: { gap: 8, padding: 12 },
  note: { fontSize: 12, color: lightText, textAlign: 'center' },
});
