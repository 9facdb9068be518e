/*
 * Draws two small SVG pictures, one for an empty list and one for a failure, in a shared frame of
 * 134 by 80 units. The frame spreads the caller's props last, so a given width or height wins and
 * the drawing scales with it.
 */
import { Ellipse, G, Path, Rect, Svg, type SvgProps } from 'react-native-svg';

/**
 * The one accent both pictures share. The greys and pale tints are written in place, so none of
 * the colours follows a theme.
 */
const brand = '#027BDE';

/**
 * SVG paints in document order, so the ellipse comes first to lie behind the children.
 */
const Picture = ({ children, ...props }: SvgProps) => (
  <Svg width={134} height={80} viewBox="0 0 134 80" fill="none" {...props}>
    <Ellipse cx={67} cy={73} rx={50} ry={6} fill="#EEF1F5" />
    {children}
  </Svg>
);

/** A list without entries under a magnifying glass. */
export const EmptyPicture = (props: SvgProps) => (
  <Picture {...props}>
    <Rect x={40} y={9} width={48} height={62} rx={4} fill="#fff" stroke="#C9D1DB" strokeWidth={1.5} />
    <Rect x={54} y={5} width={20} height={8} rx={3} fill="#C9D1DB" />
    <Path d="M49 26h30M49 35h30M49 44h18" stroke="#DDE3EA" strokeWidth={3} strokeLinecap="round" />
    <G stroke={brand} strokeWidth={3} strokeLinecap="round">
      <Path d="M100 52a11 11 0 1 1-22 0 11 11 0 0 1 22 0Z" fill="#E6F2FC" />
      <Path d="m97 60 8 8" />
    </G>
  </Picture>
);

/** A plug pulled out of its socket. */
export const ErrorPicture = (props: SvgProps) => (
  <Picture {...props}>
    <Path d="M8 44h20M106 44h18" stroke="#C9D1DB" strokeWidth={3} strokeLinecap="round" />
    <Path d="M28 30h12a14 14 0 0 1 0 28H28Z" fill="#fff" stroke="#C9D1DB" strokeWidth={1.5} />
    <Path d="M54 38h8M54 50h8" stroke="#9AA7B6" strokeWidth={3} strokeLinecap="round" />
    <Path d="M106 30H94a14 14 0 0 0 0 28h12Z" fill="#E6F2FC" stroke={brand} strokeWidth={1.5} />
    <Path d="m68 12-6 9h8l-6 9M76 22l5-4M56 18l-5-4" stroke={brand} strokeWidth={2.5} strokeLinecap="round" />
  </Picture>
);
