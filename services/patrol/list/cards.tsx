import { Text } from 'react-native';

import { SimpleListItem } from '~/core/kit/SimpleListItem';
import { useTheme } from '~/core/kit/ThemeProvider';
import { TO_THE_SECOND } from '~/core/workflow/defaults';
import { placeOfRecord } from '~/core/workflow/placeOfRecord';
import type { CardProps } from '~/core/workflow/RecordList';

import { formatTaskTime, type PatrolTaskRecord } from '../records';

/** A distribution task as the map shows it. */
export const placeOfPatrolTask = (task: PatrolTaskRecord) => placeOfRecord({ ...task, statusName: task.tourPropertyName }, task.taskNo);

const headOf = ({ record, index, onPress }: CardProps<PatrolTaskRecord>) => ({
  indexSpacing: index,
  title: record.factoryName,
  subTitle: record.taskNo,
  tag: record.tourPropertyName,
  onPress,
});

/** The card of a distribution task. */
export function PatrolTaskListItem(props: CardProps<PatrolTaskRecord>) {
  const { tourTime, address } = props.record;
  return <SimpleListItem {...headOf(props)} content={tourTime} footer={address?.trim()} locateFooter onLocate={props.onLocate} />;
}

/** The same in the statistics. */
export function PlainPatrolTaskCard(props: CardProps<PatrolTaskRecord>) {
  const { taskNo, tourTime, address } = props.record;
  return (
    <SimpleListItem
      {...headOf(props)}
      subTitle={undefined}
      content={taskNo}
      contentExtra={formatTaskTime(tourTime, TO_THE_SECOND)}
      footer={address?.trim()}
      locateFooter
      onLocate={props.onLocate}
    />
  );
}

const states: Partial<Record<string, [name: string, color: string]>> = {
  0: ['编制', '#187cf5'],
  1: ['执行', '#52cc7a'],
  2: ['审核', '#ea6767'],
  3: ['归档', '#E5B218'],
  4: ['完结', '#b2b2b2'],
};

/** Makes the card of the tasks that are reviewed and archived. */
export const createTaskCard = (namesScope = false) =>
  function TaskCard(props: CardProps<PatrolTaskRecord>) {
    const { xsfwName, tourTypeName, tourContent, tourTime, zt } = props.record;
    const [state, color] = states[zt ?? ''] ?? [];
    const fontSize = useTheme().font_size_base - 1;
    return (
      <SimpleListItem
        {...headOf(props)}
        content={[namesScope && xsfwName, tourTypeName].filter(Boolean).join(' ')}
        footer={`巡视日期：${tourTime ?? ''}`}
        footerExtra={state && <Text style={{ color, fontSize }}>{state}</Text>}
      >
        <SimpleListItem.ContentLine value={tourContent} />
      </SimpleListItem>
    );
  };
