import { useState } from 'react';
import { Pressable, View } from 'react-native';
import Animated, { SlideInDown } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useLayer } from '~/core/device/back';
import { Picker } from '~/core/form/Picker';
import { AutoOffsetKeyboardAvoidingView } from '~/core/kit/AutoOffsetKeyboardAvoidingView';
import { Empty } from '~/core/kit/Empty';
import { ListItem } from '~/core/kit/ListItem';
import { SearchBar } from '~/core/kit/SearchBar';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { VirtualList } from '~/core/list/VirtualList';
import { FieldEntityPicker, type EntityFieldProps, type WriteEntities } from '~/core/pick/FieldEntityPicker';
import { loadList } from '~/core/pick/loadList';
import { pickFromSheet } from '~/core/pick/pickFromSheet';
import { useRequest } from '~/core/query/useRequest';
import { Overlay } from '~/core/state/Overlay';

import { ALL_UNITS, getCandidates, getUnits, type Candidate, type Unit } from './endpoints';
import type { CandidateType } from './kinds/stepRows';

const withAll = (units: readonly Unit[]) => [ALL_UNITS, ...units];

function UserPicker({ type, onSelect }: { type: CandidateType; onSelect: (user: Candidate) => void }) {
  const styles = useThemedStyles(pickerStyles, []);
  const [search, setSearch] = useState('');
  const [unit, setUnit] = useState<Unit>(ALL_UNITS);
  const units = useRequest(getUnits);
  const { data = [], error, isValidating, mutate } = useRequest(getCandidates, { type, deptNo: unit.value || undefined });
  const found = data.filter(({ userName }) => (userName ?? '').toLowerCase().includes(search.toLowerCase()));

  const chooseUnit = () =>
    void pickFromSheet({
      data: units.data ? withAll(units.data) : () => loadList(getUnits, undefined).then(withAll),
      titleOf: ({ name }) => name ?? '',
      onPicked: setUnit,
    });

  return (
    <>
      <View style={styles.filters}>
        <View style={styles.search}>
          <SearchBar noBorder showCancelButton={false} value={search} onChangeText={setSearch} />
        </View>
        <Picker value={unit.name} isPending={!units.data && units.isValidating} style={styles.unit} onPress={chooseUnit} />
      </View>
      {found.length > 0 ? (
        <VirtualList
          data={found}
          keyboardShouldPersistTaps="handled"
          renderItem={({ item }) => (
            <ListItem divider title={item.userName ?? ''} extra={item.deptName ?? ''} onPress={() => onSelect(item)} />
          )}
        />
      ) : (
        <Empty title="没有数据" loading={isValidating} error={error} onRetry={() => void mutate()} />
      )}
    </>
  );
}

/** A row to choose an approver or an executor in, from the service's candidates. */
export function FieldUserPicker({ type, ...props }: EntityFieldProps & { type: CandidateType }) {
  const styles = useThemedStyles(pickerStyles, []);
  const { bottom } = useSafeAreaInsets();
  const [picking, setPicking] = useState<{ write: WriteEntities }>();
  const close = () => setPicking(undefined);
  useLayer(picking !== undefined, close);
  return (
    <>
      <FieldEntityPicker mayNameEntityFields={['userName']} {...props} onPick={write => setPicking({ write })} />
      {picking && (
        <Overlay>
          <AutoOffsetKeyboardAvoidingView behavior="padding" style={styles.mask}>
            <Pressable role="button" aria-label="关闭" style={StyleSheet.absoluteFill} onPress={close} />
            <Animated.View role="dialog" aria-modal entering={SlideInDown} style={[styles.panel, { paddingBottom: bottom }]}>
              <UserPicker
                type={type}
                onSelect={user => {
                  picking.write(user);
                  close();
                }}
              />
            </Animated.View>
          </AutoOffsetKeyboardAvoidingView>
        </Overlay>
      )}
    </>
  );
}

const pickerStyles = styleFactory(theme => ({
  mask: { ...StyleSheet.absoluteFill, justifyContent: 'flex-end', backgroundColor: 'rgba(0,0,0,0.4)' },
  panel: {
    height: '70%',
    overflow: 'hidden',
    borderTopLeftRadius: theme.radius_lg,
    borderTopRightRadius: theme.radius_lg,
    backgroundColor: theme.fill_base,
  },
  filters: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingEnd: theme.h_spacing_lg,
    paddingVertical: theme.v_spacing_md,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderColor: theme.border_color_base,
  },
  search: { flex: 1 },
  unit: { width: 150 },
}));
