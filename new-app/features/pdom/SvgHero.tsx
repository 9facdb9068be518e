import { Circle, Path, Svg } from 'react-native-svg';

/** A shield with a bolt, on rings of light. */
export const SvgHero = ({ color }: { color: string }) => (
  <Svg width={96} height={96} viewBox="0 0 96 96">
    <Circle cx={48} cy={48} r={47} fill="white" fillOpacity={0.35} />
    <Circle cx={48} cy={48} r={38} fill="white" fillOpacity={0.9} />
    <Path d="M48 22l21 7.5v17C69 59.5 60.5 69 48 74 35.5 69 27 59.5 27 46.5v-17z" fill={color} />
    <Path d="M48 22v52C35.5 69 27 59.5 27 46.5v-17z" fill="white" fillOpacity={0.16} />
    <Path d="M51 33 38.5 50h8L45 62l12.5-17h-8z" fill="white" />
  </Svg>
);
