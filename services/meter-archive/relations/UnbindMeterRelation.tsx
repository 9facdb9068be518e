import { Text, View } from 'react-native';

import { call } from '~/core/api/call';
import { darkText, separator, warn } from '~/core/kit/colors';
import { Empty } from '~/core/kit/Empty';
import { Loading, PureHud } from '~/core/kit/Hud';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { Messager } from '~/core/kit/Messager';
import { Row } from '~/core/kit/Row';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { TouchableView } from '~/core/kit/TouchableView';
import { VirtualList } from '~/core/list/VirtualList';
import { useReloadOnReturn } from '~/core/navigation/useReloadOnReturn';
import { withHandedParams } from '~/core/navigation/withHandedParams';
import { afterWrite } from '~/core/state/afterWrite';
import { useOneAtATime } from '~/core/state/useOneAtATime';
import { useInitialize } from '~/core/store/Initialize';

import { delMeterInfo, RelatedFilter, type Device } from '../endpoints';
import { HeaderActions } from '../HeaderActions';
import { pageStyles } from '../pageStyles';
import { SectionTitle } from '../TileList';
import { confirmDeletion, useLoadDevices, useMeter, useRelationWrite } from './useMeter';

function UnbindRelation() {
  const loadDevices = useLoadDevices();
  const [{ data: reply, status, loading }, { refresh, reset }] = useInitialize(() => loadDevices(RelatedFilter.BINDED));
  useReloadOnReturn(refresh);
  const { addr, header, write, isWriting } = useMeter(reply);
  const writeRelation = useRelationWrite();

  const [unbind] = useOneAtATime(async ({ id, name }: Device) => {
    if (!(await confirmDeletion('删除表计关联', `删除表计：${addr}与${name ?? ''}的关联?`))) return;
    await write('解除关联失败', async () => {
      const relation = { meterId: reply?.meterId, devId: id };
      await afterWrite(
        writeRelation(() => call(delMeterInfo, relation), id, false),
        () => refresh(true),
      );
      Messager.info('删除成功');
    });
  });

  return (
    <View style={pageStyles.page}>
      <HeaderActions {...header} />
      {reply ? (
        <>
          <Text style={styles.summary}>{`表计：${addr}${reply.screens?.length ? '已' : '未'}关联设备`}</Text>
          <VirtualList
            data={reply.screens?.flatMap(({ name, data }) => [name ?? '', ...(data?.flat() ?? [])])}
            getItemType={line => typeof line}
            renderItem={({ item }) =>
              typeof item === 'string' ? <SectionTitle title={item} /> : <DeviceRow name={item.name} onRemove={() => void unbind(item)} />
            }
          />
        </>
      ) : (
        <Empty loading={loading} text={status === 'fail' ? '加载失败' : '暂无数据'} onRetry={reset} />
      )}
      <PureHud visible={isWriting}>
        <Loading />
      </PureHud>
    </View>
  );
}

/** It deletes the meter that it was opened for. */
export const UnbindMeterRelation = withHandedParams(UnbindRelation);

const DeviceRow = ({ name, onRemove }: Pick<Device, 'name'> & { onRemove: () => void }) => (
  <Row style={styles.row}>
    <Text style={styles.device}>{name}</Text>
    <TouchableView role="button" aria-label="解除关联" feedback="opacity" hitSlop={10} onPress={onRemove}>
      <LegacyIonicons name="ios-close-circle" size={24} color={warn} />
    </TouchableView>
  </Row>
);

const styles = StyleSheet.create({
  summary: { padding: 16, fontSize: 15, fontWeight: 'bold', color: darkText, textAlign: 'center' },
  row: { justifyContent: 'center', gap: 16, paddingVertical: 6 },
  device: {
    width: '60%',
    padding: 12,
    borderWidth: 1,
    borderRadius: 4,
    borderColor: separator,
    fontSize: 14,
    color: darkText,
    textAlign: 'center',
  },
});
