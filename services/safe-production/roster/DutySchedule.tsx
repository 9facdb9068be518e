import { skipToken, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { call } from '~/core/api/call';
import { useMeantRows } from '~/core/device/secondTap';
import { asNoticeError } from '~/core/errors/errorWording';
import { CustomRefreshControl } from '~/core/kit/CustomRefreshControl';
import { Empty } from '~/core/kit/Empty';
import { notifyError } from '~/core/kit/errorNotice';
import { Loading, PureHud } from '~/core/kit/Hud';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { VirtualList } from '~/core/list/VirtualList';
import { AuthSelector } from '~/core/login/auth';
import { wrapStackNavigation } from '~/core/navigation/navigation';
import { useUntilLeft } from '~/core/navigation/useUntilLeft';
import { usePagingListState } from '~/core/paging/usePagingListState';
import { requestKeyOf, useRequest } from '~/core/query/useRequest';
import { afterWrite } from '~/core/state/afterWrite';
import { useOneAtATime } from '~/core/state/useOneAtATime';
import { useAppSelector } from '~/core/store/hooks';
import { useChangeEffect } from '~/core/tools/reactHooks';

import { useUnitAndMonth } from '../useUnitAndMonth';
import { actsOn, operations, stateOf, type Operation } from './changes';
import { DutyScheduleItem } from './DutyScheduleItem';
import { DutyScheduleTable, Legend } from './DutyScheduleTable';
import { queryChanges, queryDutyDays, type LeaderWatchChange, type LeaderWatchDuty } from './endpoints';
import { NewChange } from './NewChange';
import { rangeOf } from './weeks';

function DutyScheduleScreen() {
  const styles = useThemedStyles(rosterStyles, []);
  const { bottom } = useSafeAreaInsets();
  const user = useAppSelector(AuthSelector.user);
  const { unit, isUnitPending, loadUnits, month, rows } = useUnitAndMonth();
  const weeks = unit && { ...rangeOf(month), orgNo: unit.value };
  const shown = JSON.stringify(weeks);

  // Others swap days too, so no month is kept for later.
  const days = useRequest(queryDutyDays, weeks ?? skipToken, { gcTime: 0 });
  const [list, pages] = usePagingListState<LeaderWatchChange>({
    async request(start, limit, options) {
      if (weeks) return (await call(queryChanges, { ...weeks, start, limit }, options)) ?? [];
      // Another try can only help if it asks for the units.
      loadUnits();
      throw asNoticeError('No factory selected.');
    },
    emptyStyle: styles.empty,
  });
  useChangeEffect(pages.reset, [shown]);
  const refresh = () => {
    pages.refresh();
    if (!days.isValidating) void days.mutate();
  };

  const client = useQueryClient();
  const [offeredDay, setOfferedDay] = useState<LeaderWatchDuty>();
  const untilLeft = useUntilLeft();
  const [act, isActing] = useOneAtATime((to: Operation, change: LeaderWatchChange) => {
    const reload = () => {
      pages.reset();
      // Dropped, or a reload that fails would leave the day with its former leader.
      void client.resetQueries({ queryKey: requestKeyOf(queryDutyDays) });
    };
    return untilLeft(afterWrite(operations[to].run(change), reload), `${change.zbDate ?? ''} 调班失败`);
  });
  // Once a request has been sent, its 取消 stands where its 发送 stood.
  const isMeant = useMeantRows(list.data?.map(actsOn));

  const header = (
    <>
      {days.data !== undefined ? (
        <DutyScheduleTable key={shown} month={month} data={days.data ?? []} userNo={user?.userNo} onAdd={setOfferedDay} />
      ) : (
        days.error !== undefined && <Empty error={days.error} onRetry={() => void days.mutate()} style={styles.empty} />
      )}
      <Legend />
      <Text style={styles.title}>调班记录：</Text>
    </>
  );
  return (
    <View style={styles.page}>
      {rows}
      <VirtualList
        {...list}
        {...(isUnitPending && { ListEmptyComponent: null })}
        refreshControl={
          <CustomRefreshControl
            loading={pages.loading || days.isValidating}
            error={weeks && (pages.error ?? days.error)}
            onRefresh={refresh}
          />
        }
        keyExtractor={({ uuid }, at) => uuid ?? String(at)}
        ListHeaderComponent={header}
        ListFooterComponentStyle={{ paddingBottom: bottom }}
        renderItem={({ item }) => {
          const [status, offered] = stateOf(item, user?.userNo);
          return (
            <DutyScheduleItem
              change={item}
              status={status}
              offered={offered}
              disabled={isActing}
              onPress={to => isMeant(actsOn(item)) && void act(to, item).catch(notifyError)}
            />
          );
        }}
      />
      {offeredDay && user && (
        <NewChange
          duty={offeredDay}
          user={user}
          isSending={isActing}
          onSend={change => act('send', change)}
          onDismiss={() => setOfferedDay(undefined)}
        />
      )}
      <PureHud visible={isUnitPending || (days.isValidating && !days.data) || (pages.loading && !list.data?.length)}>
        <Loading large />
      </PureHud>
    </View>
  );
}

DutyScheduleScreen.navigationOptions = { title: '值班日历' };

export const DutySchedule = wrapStackNavigation(DutyScheduleScreen);

const rosterStyles = styleFactory(theme => ({
  page: { flex: 1, backgroundColor: theme.fill_body },
  empty: { backgroundColor: 'transparent' },
  title: {
    marginHorizontal: theme.h_spacing_lg,
    marginBottom: theme.v_spacing_md,
    fontSize: theme.font_size_heading,
    fontWeight: '500',
    color: theme.color_text_base,
  },
}));
