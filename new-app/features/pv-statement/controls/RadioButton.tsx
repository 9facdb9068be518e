import { cn } from '~/core/ui/cn';
import { wrapFunctional } from '~/core/ui/executeFunctional';
import { Pressable, type PressableProps } from '~/core/ui/Pressable';
import { Text } from '~/core/ui/Text';
import { wrapChildrenInText } from '~/core/ui/wrapChildrenInText';

/** Box, then label. */
const looks = { active: ['border-primary', 'text-primary'], inactive: ['border-background', 'text-label'] } as const;

export function RadioButton({ status = 'inactive', className, children, ...props }: PressableProps & { status?: keyof typeof looks }) {
  const [box, label] = looks[status];
  return (
    <Pressable
      aria-selected={status === 'active'}
      className={cn(
        'items-center justify-center rounded-full border bg-background px-3 py-1.5 shadow-sm',
        box,
        props.disabled && 'opacity-50',
        className,
      )}
      {...props}
    >
      {wrapFunctional(content => wrapChildrenInText(Text, { children: content }, { className: cn('font-medium', label) }), children)}
    </Pressable>
  );
}
