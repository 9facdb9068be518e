import { Button } from '~/core/kit/Button';
import { ListItem } from '~/core/kit/ListItem';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { useAppSelector } from '~/core/store/hooks';

import { ModelSelector } from '../state/ModelSelector';
import type { StoredNode, TreeviewNodeContext } from '../vocabulary';
import { useAddNewEntity, type LevelProps } from './levelNavigation';

export interface ClassEntry {
  /** Empty for the nodes of no class. */
  className: string;
  classDesc: string;
  addible?: boolean;
}

/** The classes that a level has, and after them those that it could have. */
export function classesOf(nodes: readonly StoredNode[], context: TreeviewNodeContext | undefined): ClassEntry[] {
  const entries = new Map<string, ClassEntry>();
  for (const node of nodes) {
    const className = node.className || '';
    entries.set(className, { className, classDesc: node.classDesc ?? '' });
  }
  for (const { className, name } of context?.addibleSubClasses ?? []) {
    entries.set(className, { className, classDesc: name, ...entries.get(className), addible: true });
  }
  return [...entries.values()];
}

interface Props extends LevelProps {
  classes: readonly ClassEntry[];
  activeClass?: ClassEntry;
  onClassPressed: (entry: ClassEntry) => void;
}

export function ModelClasses({ classes, activeClass, onClassPressed, ...level }: Props) {
  const styles = useThemedStyles(classStyles, []);
  const copied = useAppSelector(ModelSelector.copiedEntityDescriptor);
  const add = useAddNewEntity(level);
  return classes.map(entry => {
    const { className, classDesc, addible } = entry;
    const titleProps = { style: [styles.title, className === activeClass?.className && styles.active] };
    return (
      <ListItem
        key={className}
        divider
        style={styles.row}
        renderContent={() => <ListItem.Content title={classDesc} titleProps={titleProps} style={styles.content} />}
        onPress={() => onClassPressed(entry)}
      >
        {addible && copied?.className === className && (
          <Button
            type="clear"
            size="small"
            style={styles.paste}
            title={`粘贴【${copied.name || `复制的${classDesc}`}】`}
            onPress={() => add(className, classDesc, copied)}
          />
        )}
        {addible && !!className && (
          <Button type="clear" size="small" title="新增" aria-label={`新增${classDesc}`} onPress={() => add(className, classDesc)} />
        )}
      </ListItem>
    );
  });
}

const classStyles = styleFactory(theme => ({
  row: { minHeight: 48, paddingVertical: theme.v_spacing_xs },
  content: { flexShrink: 0 },
  title: { fontWeight: 'bold' },
  active: { color: theme.brand_primary },
  paste: { flexShrink: 1 },
}));
