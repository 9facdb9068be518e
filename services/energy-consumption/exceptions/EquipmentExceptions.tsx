import { Stack } from 'expo-router';
import { Text, View } from 'react-native';

import { call } from '~/core/api/call';
import { confirm } from '~/core/device/confirm';
import { bureauOf } from '~/core/energy/createUnitSlice';
import { darkText, lightText } from '~/core/kit/colors';
import { notifyError } from '~/core/kit/errorNotice';
import { HeaderAction } from '~/core/kit/HeaderAction';
import { Loading, PureHud } from '~/core/kit/Hud';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { TouchableView } from '~/core/kit/TouchableView';
import { VirtualList } from '~/core/list/VirtualList';
import { useNavigation } from '~/core/navigation/navigation';
import { useReloadOnReturn } from '~/core/navigation/useReloadOnReturn';
import { useUntilLeft } from '~/core/navigation/useUntilLeft';
import { usePagingListState } from '~/core/paging/usePagingListState';
import { withAuthCheck } from '~/core/people/withAuthCheck';
import { afterWrite } from '~/core/state/afterWrite';
import { useOneAtATime } from '~/core/state/useOneAtATime';
import { useAppStore } from '~/core/store/hooks';

import { deleteException, getExceptions, type ExceptionRecord } from './endpoints';

const FORM = 'EquipmentExceptionAdd';
const addIcon = { type: LegacyIonicons, name: 'md-add' };

function HeadRight() {
  const { navigate } = useNavigation();
  return <HeaderAction icon={addIcon} title="新增" onPress={() => navigate(FORM)} />;
}

const header = { headerRight: () => <HeadRight /> };

function ExceptionList() {
  const store = useAppStore();
  const { navigate } = useNavigation();
  const [list, { refresh }] = usePagingListState({
    request: (start, limit, options) => call(getExceptions, { ...bureauOf(store.getState()), start: start / limit, limit }, options),
  });
  useReloadOnReturn(refresh);

  const untilLeft = useUntilLeft();
  const [remove, isRemoving] = useOneAtATime(({ uuid, sbmc }: ExceptionRecord) =>
    untilLeft(afterWrite(call(deleteException, { uuid }), refresh), `${sbmc} 设备异常删除失败`).catch(notifyError),
  );
  const askToRemove = async (exception: ExceptionRecord) => {
    if (await confirm({ title: '确定删除这条异常吗？', message: '', yes: '删除', style: 'destructive' })) await remove(exception);
  };

  return (
    <View style={styles.screen}>
      <Stack.Screen options={header} />
      <VirtualList
        {...list}
        renderItem={({ item }) => (
          <TouchableView
            role="button"
            style={styles.card}
            onPress={() => navigate(FORM, { data: item })}
            onLongPress={() => void askToRemove(item)}
          >
            <Text style={styles.title}>{item.sbmc}设备异常</Text>
            <Text style={styles.time}>{item.fxsj}</Text>
          </TouchableView>
        )}
      />
      <PureHud visible={isRemoving}>
        <Loading />
      </PureHud>
    </View>
  );
}

export const EquipmentExceptions = withAuthCheck(ExceptionList, 'EquipmentExceptions');

const styles = StyleSheet.create({
  screen: { flex: 1 },
  card: {
    minHeight: 66,
    justifyContent: 'center',
    gap: 6,
    marginTop: 10,
    marginHorizontal: 12,
    paddingHorizontal: 12,
    borderRadius: 6,
    backgroundColor: 'white',
    boxShadow: '0 1px 3px rgba(0, 0, 0, 0.08)',
  },
  title: { fontSize: 12, color: darkText },
  time: { fontSize: 9, color: lightText },
});
