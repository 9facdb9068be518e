import { Children, isValidElement, type ComponentType, type ReactNode } from 'react';
import { StyleSheet, type StyleProp, type TextStyle } from 'react-native';

import type { TextProps } from './Text';

export interface TextWrapping {
  /** Style and class of the texts that wrap plain children. */
  textStyle?: StyleProp<TextStyle>;
  textClassName?: string;
  textProps?: TextProps;
  /** Leaves the children as they are. */
  unwrapText?: boolean;
}

/** Takes a control's wrapping properties, children included, apart from the rest. */
export const splitTextWrapping = <Props extends TextWrapping & { children?: ReactNode }>({
  children,
  textStyle,
  textClassName,
  textProps,
  unwrapText,
  ...props
}: Props) => [{ children, textStyle, textClassName, textProps, unwrapText }, props] as const;

function merge(first: TextProps | undefined, second: TextProps | undefined): TextProps | undefined {
  if (!first || !second) return first ?? second;
  return {
    ...first,
    ...second,
    style: StyleSheet.compose(first.style, second.style),
    className: [first.className, second.className].filter(Boolean).join(' '),
  };
}

/** Gives each plain text or number among a control's children a text of its own. */
export function wrapChildrenInText(
  Text: ComponentType<TextProps>,
  { children, textStyle, textClassName, textProps, unwrapText }: TextWrapping & { children?: ReactNode },
  base?: TextProps,
): ReactNode {
  if (unwrapText || children == null || isValidElement(children)) return children;
  const own = textStyle || textClassName ? { style: textStyle, className: textClassName } : undefined;
  const props = merge(merge(base, own), textProps);
  return Children.toArray(children).map((child, position) =>
    typeof child === 'string' || typeof child === 'number' ? (
      <Text key={position} {...props}>
        {child}
      </Text>
    ) : (
      child
    ),
  );
}
