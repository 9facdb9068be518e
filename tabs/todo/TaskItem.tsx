/*
 * Draws one waiting task as a card. The flow code in `task.module` picks the kind, which gives the
 * label, the colour and the locate setting, while presses go to the handlers passed in by the
 * list.
 */
import { StyleSheet, Text } from 'react-native';

import { SimpleListItem } from '~/core/kit/SimpleListItem';
import type { CardProps } from '~/core/workflow/RecordList';
import { kindOfTask } from '~/services/workflow/workflowKinds';

import type { WorkListItem } from './endpoints';

/**
 * A missing factory name or address is dropped before joining, so a task with only an address gets
 * a one-line footer.
 */
export function TaskItem({ record: task, index, onPress, onLocate }: CardProps<WorkListItem>) {
  const { label, color, locate } = kindOfTask(task.module);
  return (
    <SimpleListItem
      indexSpacing={index}
      headerLeft={label ? <Text style={[styles.label, { backgroundColor: color }]}>{label}</Text> : null}
      title={task.taskNo}
      titleStyle={styles.title}
      tag={{ text: task.statusName, color }}
      content={task.content}
      footer={[task.factoryName, task.address].filter(Boolean).join('\n')}
      locateFooter={locate}
      onLocate={onLocate}
      onPress={onPress}
    />
  );
}

const styles = StyleSheet.create({
  title: { lineHeight: 20 },
  label: {
    marginEnd: 8,
    paddingHorizontal: 6,
    borderRadius: 4,
    overflow: 'hidden',
    fontSize: 12,
    lineHeight: 20,
    color: 'white',
  },
});
