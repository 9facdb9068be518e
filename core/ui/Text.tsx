import { createContext, use, type ReactNode } from 'react';
import { Text as PlatformText, type TextProps as PlatformTextProps } from 'react-native';

import { cn } from './cn';

/** The classes that texts and icons take from the group around them. */
export const TextClassContext = createContext('');

/** A text inside a text takes its looks from there, as on the platform. */
const InsideText = createContext(false);

export type TextProps = PlatformTextProps & { ref?: React.Ref<PlatformText> };

export function Text({ className, children, ...props }: TextProps) {
  const group = use(TextClassContext);
  const inside = use(InsideText);
  return (
    <PlatformText className={inside ? className : cn('text-base text-foreground', group, className)} {...props}>
      {inside || isPlain(children) ? children : <InsideText value>{children}</InsideText>}
    </PlatformText>
  );
}

const isPlain = (children: ReactNode) => typeof children === 'string' || typeof children === 'number';

export function TextGroup({ className, children }: { className?: string; children?: ReactNode }) {
  return <TextClassContext value={className ?? ''}>{children}</TextClassContext>;
}

export default Text;
