/*
 * Shows one terminal: its basic facts and connection data, followed by the devices bound to it.
 * Two queries run side by side for the id in the route, and the page appears once both have data.
 * The facts are the header of the binding list, so everything scrolls as one.
 */
import { useQuery } from '@tanstack/react-query';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { VirtualList } from '~/core/list/VirtualList';
import { useNavigationParam } from '~/core/navigation/navigation';
import { Fallback, FallbackResponse } from '~/core/ui/Fallback';
import { InfoRows } from '~/core/ui/InfoRow';
import { SectionTitle } from '~/core/ui/SectionTitle';
import { PicturedLines } from '~/new-app/features/pdom/EquipmentCard';

import type { TerminalBinding, TerminalDetail } from './endpoints';
import { SvgIcBinding } from './pictures';
import { queryTerminalBindingList, queryTerminalDetail } from './queries';

/**
 * An empty serial number or type name is turned into null, so the rows see one kind of missing
 * value. Only an enable of '1' reads as 启用; any other value, a missing one included, reads as 停用.
 * The last title has no rows here because it heads the bindings that the list draws below.
 */
const Facts = ({ terminal }: { terminal: TerminalDetail }) => (
  <View className="gap-3 px-3 pt-3">
    <SectionTitle size="sm">基本信息</SectionTitle>
    <InfoRows
      rows={[
        { label: '设备名称', value: terminal.name },
        { label: '设备ID', value: terminal.serialNumber || null },
        { label: '产品型号', value: terminal.xhName },
        { label: '所属单位', value: terminal.subburoName },
        { label: '启用状态', value: terminal.enable === '1' ? '启用' : '停用' },
        { label: '运行状态', value: terminal.statusName },
        { label: '设备类型', value: terminal.macName || null },
      ]}
    />
    <SectionTitle size="sm">链接管理</SectionTitle>
    <InfoRows
      rows={[
        { label: '通道', value: terminal.channelName },
        { label: '公共地址', value: terminal.commAddress },
        { label: '规约参数', value: terminal.protocolParamTypeName },
        { label: 'CT', value: terminal.ct },
        { label: 'PT', value: terminal.pt },
      ]}
    />
    <SectionTitle size="sm">绑定关系</SectionTitle>
  </View>
);

const BindingCard = ({ binding: { name, classDesc } }: { binding: TerminalBinding }) => (
  <View className="mx-3 mt-3 rounded-xl bg-card p-3">
    <PicturedLines
      Picture={SvgIcBinding}
      lines={[
        ['名称', name, 2],
        ['节点类型', classDesc],
      ]}
    />
  </View>
);

export function DeviceDetailPage() {
  // Both queries take a string and, as hooks, must run on each render, so a missing parameter
  // becomes an empty text.
  const id = useNavigationParam('id') ?? '';
  const { bottom } = useSafeAreaInsets();
  const detail = useQuery(queryTerminalDetail({ id }));
  const bindings = useQuery(queryTerminalBindingList({ id }));
  // Data is asked for before errors: if a later refetch fails, the earlier data is still there and
  // the page stays. Until both have arrived, one pending query is enough for the loading state,
  // and an error of the detail goes before one of the bindings.
  if (!detail.data || !bindings.data) {
    return (
      <Fallback>
        <FallbackResponse isPending={detail.isPending || bindings.isPending} error={detail.error ?? bindings.error} />
      </Fallback>
    );
  }
  // Bindings may lack an id and are then keyed by position, the third one as 'binding-2'. The
  // footer keeps the last card clear of the bottom inset, with 12 to spare.
  return (
    <View className="flex-1 bg-muted">
      <VirtualList
        data={bindings.data}
        keyExtractor={(binding, at) => binding.id ?? `binding-${at}`}
        renderItem={({ item }) => <BindingCard binding={item} />}
        ListHeaderComponent={<Facts terminal={detail.data} />}
        ListFooterComponent={<View style={{ height: bottom + 12 }} />}
      />
    </View>
  );
}
