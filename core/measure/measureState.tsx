/*
 * Builds the body of a screen that lists concentrators, each with its meters in a foldable grid,
 * and marks which of them are online. A pick goes from the picker to `request`; the groups, the
 * loading flag and the error come back as props, so the body itself holds just the picked owner,
 * the folds and the state of a pull. `measureState` is to be called once, outside of any
 * component: a call while drawing would make a new component type each time, and React would throw
 * that state away.
 */
import { memo, useState, type ComponentType } from 'react';
import { Image, Text, useWindowDimensions, View, type StyleProp, type ViewStyle } from 'react-native';

import { useSceneChange } from '~/core/device/secondTap';
import { CustomRefreshControl } from '~/core/kit/CustomRefreshControl';
import { Empty } from '~/core/kit/Empty';
import { Icon } from '~/core/kit/Icon';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { TouchableView } from '~/core/kit/TouchableView';
import { VirtualList } from '~/core/list/VirtualList';
import type { Id } from '~/core/store/resource/archive';
import { useFunc } from '~/core/tools/reactHooks';

interface Link {
  id: Id;
  name?: string;
  /** It communicates when this is the number 0. */
  state?: unknown;
}

/** A concentrator with its meters. */
export interface LinkGroup {
  /**
   * Names the group in the list and in the record of folds, so it has to be unique among the
   * groups and stay the same from load to load.
   */
  key: Id;
  title: Link;
  data: readonly Link[];
}

/**
 * It takes plain values instead of the link object, so that `memo` can skip a meter whose name,
 * state and width are unchanged even when a load brings new objects. The label says in words what
 * the dot shows by colour alone.
 */
const Meter = memo(function Meter({ name, isOnline, width }: { name?: string; isOnline: boolean; width: number }) {
  const styles = useThemedStyles(stateStyles, []);
  return (
    <View accessible aria-label={`${name} ${isOnline ? '在线' : '离线'}`} style={[styles.meter, { width }]}>
      <View style={[styles.dot, !isOnline && styles.dotOffline]} />
      <Text style={styles.meterName}>{name}</Text>
    </View>
  );
});

function Group({ group: { title, data }, isFolded, onPress }: { group: LinkGroup; isFolded: boolean; onPress: () => void }) {
  const styles = useThemedStyles(stateStyles, []);
  // Three meters to a row, after the margins and the two gaps between them. At a width of 412 that
  // is 358 / 3, rounded down to 119: the row takes 3 * 119 + 24 = 381 of the 382 there are.
  // Rounded up to 120 it would need 384, and the third meter would wrap.
  const width = Math.floor((useWindowDimensions().width - 2 * MARGIN - 2 * GAP) / 3);
  // A state that is not known yet counts as offline, and so does the text "0".
  const isOnline = title.state === 0;
  return (
    <View>
      <TouchableView role="button" aria-expanded={!isFolded} onPress={onPress} style={styles.header}>
        <Image
          aria-label={isOnline ? '在线' : '离线'}
          source={isOnline ? require('./img/ic_measure_state_block.png') : require('./img/ic_measure_state_block_offline.png')}
          style={styles.picture}
        />
        <Text numberOfLines={1} style={styles.title}>
          {title.name}
        </Text>
        <Icon type={LegacyIonicons} name={isFolded ? 'md-arrow-dropright' : 'md-arrow-dropdown'} size={30} />
      </TouchableView>
      {isFolded || !data.length ? (
        <View style={styles.separator} />
      ) : (
        <View style={styles.meters}>
          {data.map(({ id, name, state }) => (
            <Meter key={id} name={name} isOnline={state === 0} width={width} />
          ))}
        </View>
      )}
    </View>
  );
}

export interface OwnerPickerProps<OwnerId> {
  style: StyleProp<ViewStyle>;
  isPending?: boolean;
  /** To be called for each pick, and once for the picker's own first choice. It stays the same function. */
  onValueChange: (owner: { id: OwnerId }) => void;
}

interface MeasureStateProps<OwnerId> {
  data?: readonly LinkGroup[];
  loading?: boolean;
  error?: unknown;
  /** The notice centre tells of the failures. */
  isTold?: boolean;
  /** Loads the groups of what was picked, `again` after a pull or "重试". A pull waits for the promise it gives. */
  request: (id: OwnerId, again: boolean) => unknown;
}

/** Makes the body of a screen that tells which concentrators and meters communicate, of the owner that this picker picks. */
export const measureState = <OwnerId,>(OwnerPicker: ComponentType<OwnerPickerProps<OwnerId>>) =>
  function MeasureStateBody({ data, loading, error, isTold, request }: MeasureStateProps<OwnerId>) {
    const styles = useThemedStyles(stateStyles, []);
    // Undefined until the picker reports its first choice.
    const [ownerId, setOwnerId] = useState<OwnerId>();
    const [isRefreshing, setRefreshing] = useState(false);
    // A group that has no entry is open. The entries outlive a reload and a change of owner, so a
    // group that comes back is folded as it was left.
    const [folded, setFolded] = useState<Record<Id, boolean>>({});
    useSceneChange(folded);

    // The id is passed on directly, because `ownerId` changes only with the next draw. `useFunc`
    // keeps the function the same, as the picker is promised.
    const choose = useFunc(({ id }: { id: OwnerId }) => {
      setOwnerId(id);
      request(id, false);
    });
    const refresh = async () => {
      setRefreshing(true);
      // `allSettled` ends the pull also when the request is rejected; the failure itself is shown
      // from `error`. Before the first pick there is nothing to ask for, and the pull ends at
      // once. The comparison with undefined lets an id of 0 through.
      await Promise.allSettled([ownerId !== undefined && request(ownerId, true)]);
      setRefreshing(false);
    };

    const isBusy = loading || isRefreshing;
    // An error from the last attempt is not shown as a failure while a new one runs. This serves
    // the empty list, with its retry; when there are rows, they stay, and the refresh control gets
    // the error unless the notice centre has told of it.
    const hasFailed = !isBusy && !!error;
    return (
      <View style={styles.page}>
        <OwnerPicker style={styles.picker} isPending={loading} onValueChange={choose} />
        <VirtualList
          data={data}
          extraData={folded}
          keyExtractor={({ key }) => String(key)}
          renderItem={({ item }) => (
            <Group group={item} isFolded={!!folded[item.key]} onPress={() => setFolded(now => ({ ...now, [item.key]: !now[item.key] }))} />
          )}
          refreshControl={
            <CustomRefreshControl refreshing={isRefreshing} error={data?.length && !isTold ? error : undefined} onRefresh={refresh} />
          }
          ListEmptyComponent={
            <Empty title={isBusy ? '加载中...' : hasFailed ? '加载失败' : '暂无数据'} retry={hasFailed} onRetry={refresh} />
          }
        />
      </View>
    );
  };

/**
 * Used both for the width of a meter and in the styles below. If the two disagreed, three meters
 * would no longer fill a row.
 */
const MARGIN = 15;
const GAP = 12;

/**
 * A meter has a minimum height instead of a fixed one, so that a long name can wrap and the box
 * grows with it. `dotOffline` holds nothing but the colour and has to come after `dot` to override
 * it.
 */
const stateStyles = styleFactory(theme => ({
  page: { flex: 1, backgroundColor: theme.fill_body },
  picker: {
    height: 44,
    marginBottom: 5,
    paddingHorizontal: MARGIN,
    borderWidth: 0,
    borderRadius: 0,
    boxShadow: '0 1px 2px rgba(0,0,0,0.1)',
  },
  header: { flexDirection: 'row', alignItems: 'center', gap: 10, height: 45, paddingHorizontal: MARGIN, backgroundColor: theme.fill_base },
  picture: { width: 18, height: 21 },
  title: { flex: 1, fontSize: 15, color: theme.color_text_base },
  separator: { height: 1, backgroundColor: theme.fill_body },
  meters: { flexDirection: 'row', flexWrap: 'wrap', gap: GAP, paddingHorizontal: MARGIN, paddingVertical: GAP },
  meter: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    minHeight: 36,
    paddingHorizontal: theme.h_spacing_sm,
    paddingVertical: theme.v_spacing_xs,
    borderRadius: theme.radius_md,
    backgroundColor: theme.fill_base,
  },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: theme.brand_primary },
  dotOffline: { backgroundColor: theme.brand_error },
  meterName: { flex: 1, fontSize: 9, color: theme.color_text_base },
}));
