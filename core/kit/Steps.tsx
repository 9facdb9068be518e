/*
 * Draws a row or column of progress steps from the props of its child elements, which are read and
 * not rendered themselves. One pass over the children settles a status for each step; that list
 * then feeds both the marks and the colours of the lines between neighbours. A mark comes from the
 * step itself, else from the caller's render function, else from a table keyed by status.
 */
import { Children, isValidElement, type ReactElement, type ReactNode } from 'react';
import { ActivityIndicator, Text, View } from 'react-native';

import { Badge } from './Badge';
import { ThemedIcon } from './Icon';
import { StatusLine, type StepStatus } from './StatusLine';
import { StyleSheet } from './StyleSheet';
import type { ThemeRecord } from './theme';
import { styleFactory, useTheme, useThemedStyles } from './ThemeProvider';
import { TouchableView } from './TouchableView';

export interface StepProps {
  title?: ReactNode;
  description?: ReactNode;
  /** Takes the place of the status that follows from `current`. */
  status?: StepStatus;
  /** The mark; it takes the place of `renderStatus`. */
  statusNode?: ReactNode;
  /** The whole step takes the press. */
  onPress?: () => void;
}

/** Tells `Steps` of a step; draws nothing itself. */
const Item = (_: StepProps) => null;

/**
 * The first step has no `preStatus` and the last no `nextStatus`; they are undefined there.
 */
interface MarkProps {
  index: number;
  status: StepStatus;
  preStatus?: StepStatus;
  nextStatus?: StepStatus;
}

export interface StepsProps {
  /**
   * Counts from zero. `status` describes only the step at this place; those before it are finished
   * and those after it wait, unless a step brings its own status.
   */
  current?: number;
  status?: StepStatus;
  direction?: 'vertical' | 'horizontal';
  /**
   * Also the line height of a vertical step's title, which keeps mark and title level.
   */
  statusLineSize?: number;
  renderStatus?: (props: MarkProps) => ReactNode;
  children?: ReactNode;
}

export function Steps({
  current = 0,
  status: currentStatus = 'process',
  direction = 'vertical',
  statusLineSize = 28,
  renderStatus = props => <DefaultMark {...props} />,
  children,
}: StepsProps) {
  const themed = useThemedStyles(stepStyles, []);
  // toArray gives every element the key used below and drops null and booleans; the filter drops
  // stray text, so places count elements only. A fragment counts as one step.
  const steps = Children.toArray(children).filter(child => isValidElement(child)) as ReactElement<StepProps>[];
  // With three plain steps and `current` 1 this gives finish, process, wait; the line into the
  // second step is then coloured as process, the one into the third as wait.
  const statuses = steps.map(({ props }, index) => props.status ?? (index < current ? 'finish' : index > current ? 'wait' : currentStatus));
  // Both halves of the line between two steps are coloured by the later one, as far as the work has come.
  const tailInto = (index: number) => (index > 0 && index < steps.length ? (index <= current ? statuses[index] : 'wait') : undefined);
  const vertical = direction === 'vertical';

  return (
    <View style={!vertical && styles.row}>
      {steps.map(({ key, props: { title, description, statusNode, onPress } }, index) => (
        <TouchableView key={key} onPress={onPress} style={vertical ? themed.rowStep : themed.columnStep}>
          <StatusLine direction={direction} size={statusLineSize} startTailStatus={tailInto(index)} endTailStatus={tailInto(index + 1)}>
            {statusNode ??
              renderStatus({ index, status: statuses[index]!, preStatus: statuses[index - 1], nextStatus: statuses[index + 1] })}
          </StatusLine>
          <View style={vertical ? themed.besideLine : themed.belowLine}>
            <Text numberOfLines={1} style={[themed.title, vertical ? { lineHeight: statusLineSize } : styles.centred]}>
              {title}
            </Text>
            {description != null && <Text style={[themed.description, !vertical && styles.centred]}>{description}</Text>}
          </View>
        </TouchableView>
      ))}
    </View>
  );
}

// Only an element's props are read, so a component wrapped around an Item must carry the step's
// props itself.
Steps.Item = Item;

const marks: Record<string, (theme: ThemeRecord, index: number) => ReactElement> = {
  process: (theme, index) => (
    <Badge fill size={18} tint={theme.brand_primary}>
      {index + 1}
    </Badge>
  ),
  pending: theme => <ActivityIndicator size={18} color={theme.brand_primary} />,
  error: theme => (
    <Badge fill size={18} tint={theme.brand_error}>
      <ThemedIcon name="steps_icon_error" size={22} color="white" />
    </Badge>
  ),
  finish: theme => (
    <Badge size={18} tint={theme.brand_primary}>
      <ThemedIcon name="steps_icon_finish" size={22} color={theme.brand_primary} />
    </Badge>
  ),
  wait: theme => <ThemedIcon name="steps_icon_wait" size={22} color={theme.color_text_secondary} />,
};

function DefaultMark({ index, status }: MarkProps) {
  const theme = useTheme();
  // A status without an entry draws no mark, while its step and lines remain.
  return marks[status]?.(theme, index) ?? null;
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row' },
  centred: { textAlign: 'center' },
});

/**
 * The vertical padding of `besideLine` equals what StatusLine adds above and below its mark. With
 * size 28 the centres of mark and title both lie that padding plus 14 from the top; changing one
 * side alone pulls them apart.
 */
const stepStyles = styleFactory(theme => ({
  rowStep: { flexDirection: 'row', paddingHorizontal: theme.h_spacing_sm },
  columnStep: { flex: 1, paddingVertical: theme.v_spacing_sm },
  besideLine: { flex: 1, marginStart: theme.h_spacing_sm, paddingVertical: theme.v_spacing_md },
  belowLine: { marginTop: theme.v_spacing_sm, paddingHorizontal: theme.h_spacing_sm },
  title: { fontSize: theme.font_size_heading, color: theme.color_text_base },
  description: { marginTop: theme.v_spacing_sm, fontSize: theme.font_size_base, color: theme.color_text_secondary },
}));
