import { useState } from 'react';
import { Text, View } from 'react-native';

import { CheckableTag } from '~/core/kit/Tag';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { useNavigation } from '~/core/navigation/navigation';
import { useAppSelector } from '~/core/store/hooks';
import { RecordList } from '~/core/workflow/RecordList';

import { distribution } from '../lines';
import { PatrolSelector } from '../slice';
import { PatrolTaskListItem, placeOfPatrolTask } from './cards';
import { useHeldPages } from './useHeldPages';

const filters = [
  ['5', '临时巡视'],
  ['6', '定期巡视'],
  ['', '全部'],
] as const;

/** The user's distribution patrols, as they were left. */
export function PatrolTaskList() {
  const styles = useThemedStyles(barStyles, []);
  const { navigate } = useNavigation();
  const [filter, setFilter] = useState(useAppSelector(state => PatrolSelector.list(state, 'distribution').listFilter));
  const list = useHeldPages('distribution', filter);
  return (
    <>
      <View style={styles.bar}>
        <Text style={styles.label}>巡视筛选：</Text>
        {filters.map(([code, name]) => (
          <CheckableTag key={code} checked={code === filter} onCheckedChange={() => setFilter(code)}>
            {name}
          </CheckableTag>
        ))}
      </View>
      <RecordList
        key={filter}
        list={list}
        Card={PatrolTaskListItem}
        placeOf={placeOfPatrolTask}
        onOpen={({ uuid }) => navigate(distribution.screen, { id: uuid })}
      />
    </>
  );
}

const barStyles = styleFactory(theme => ({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: theme.h_spacing_sm,
    paddingHorizontal: theme.h_spacing_lg,
    paddingVertical: theme.v_spacing_sm,
    backgroundColor: theme.fill_base,
  },
  label: { fontSize: theme.font_size_base, color: theme.color_text_base },
}));
