import { createElement, isValidElement, type ComponentType, type ReactElement } from 'react';
import { Text, type StyleProp, type TextStyle } from 'react-native';

/** A part of a control that its caller gives: an element, or a component to draw. */
export type Piece<Props = object> = ReactElement | ComponentType<Props>;

export const drawPiece = <Props extends object>(piece?: Piece<Props> | null, props?: Props) =>
  piece && !isValidElement(piece) ? createElement(piece as ComponentType<Props>, props) : piece;

/** Positions in a text, both inclusive. */
export type MarkedRange = readonly [first: number, last: number];

/** A text whose characters from first to last stand out. */
export const marked = (text: string, [first, last]: MarkedRange, style: StyleProp<TextStyle>) => [
  text.slice(0, first),
  <Text key="match" style={style}>
    {text.slice(first, last + 1)}
  </Text>,
  text.slice(last + 1),
];
