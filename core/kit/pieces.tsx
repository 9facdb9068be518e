import { createElement, isValidElement, type ComponentType, type ReactElement } from 'react';
import { Text, type StyleProp, type TextStyle } from 'react-native';

/** A part of a control that its caller gives, as an element or as a component to draw without properties. */
export type Piece = ReactElement | ComponentType;

export const draw = (piece?: Piece) => (piece === undefined || isValidElement(piece) ? piece : createElement(piece as ComponentType));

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
