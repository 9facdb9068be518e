import type { ReactNode } from 'react';
import { View, type StyleProp, type ViewStyle } from 'react-native';

import { cn } from '../cn';
import { ChevronDown, ChevronUp } from '../icons';
import { Pressable, type PressableProps } from '../Pressable';
import { Spinner } from '../Spinner';
import { SvgIcon } from '../SvgIcon';
import { Text } from '../Text';
import type { TreeNodeData } from './useTreeState';

interface NodeLook {
  expanded: boolean;
  selected: boolean;
  loading: boolean;
}

/** What a tree hands to each of its rows. */
export interface TreeItemProps<D = unknown> extends NodeLook {
  node: TreeNodeData<D>;
  index: number;
  level: number;
  indentWidth: number;
  hasChildren: boolean;
  onToggleExpand: () => void;
  onSelect: () => void;
}

export interface TreeNodeDefaultProps<D = unknown>
  extends Partial<Omit<TreeItemProps<D>, 'node'>>, Omit<PressableProps, 'children' | 'className' | 'onPress' | 'disabled' | 'style'> {
  style?: StyleProp<ViewStyle>;
  node: TreeNodeData<D>;
  /** A tap on the row opens or closes it, too. */
  expandOnPress?: boolean;
  icon?: ReactNode | ((look: NodeLook) => ReactNode);
  expandIcon?: ReactNode;
  collapseIcon?: ReactNode;
  loadingIcon?: ReactNode;
}

const down = <SvgIcon as={ChevronDown} className="size-3.5" />;
const up = <SvgIcon as={ChevronUp} className="size-3.5" />;
const turning = <Spinner variant="activity" />;

export function TreeNodeDefault<D>({
  node,
  index: _,
  level = 0,
  indentWidth = 20,
  expanded = false,
  selected = false,
  hasChildren = false,
  loading = false,
  onToggleExpand,
  onSelect,
  expandOnPress = false,
  icon,
  expandIcon = down,
  collapseIcon = up,
  loadingIcon = turning,
  style,
  ...props
}: TreeNodeDefaultProps<D>) {
  const disabled = !!node.disabled;
  const press = () => {
    if (hasChildren && (expandOnPress || disabled)) onToggleExpand?.();
    if (!disabled) onSelect?.();
  };
  return (
    <Pressable
      role="treeitem"
      aria-selected={selected}
      aria-disabled={disabled}
      aria-expanded={hasChildren ? expanded : undefined}
      data-selected={String(selected)}
      data-disabled={String(disabled)}
      onPress={press}
      className={cn(
        'h-12 flex-row items-center gap-2 pr-2',
        disabled ? 'data-[selected=true]:bg-muted' : 'active:bg-accent data-[selected=true]:bg-primary/10',
      )}
      style={[{ paddingLeft: 8 + level * indentWidth }, style]}
      {...props}
    >
      {typeof icon === 'function' ? icon({ expanded, selected, loading }) : icon}
      <Text
        numberOfLines={1}
        className={cn('flex-1', disabled || !node.label ? 'text-muted-foreground' : selected && 'font-medium text-primary')}
      >
        {node.label || '【未命名】'}
      </Text>
      <View className="size-8 items-center justify-center">
        {loading
          ? loadingIcon
          : hasChildren && (
              <Pressable
                aria-label={expanded ? '收起' : '展开'}
                hitSlop={10}
                onPress={onToggleExpand}
                className="size-8 items-center justify-center rounded-full active:bg-accent"
              >
                {expanded ? collapseIcon : expandIcon}
              </Pressable>
            )}
      </View>
    </Pressable>
  );
}
