import { Path, Svg } from 'react-native-svg';

export interface VectorPictureProps {
  size?: number;
  /** In place of its own. */
  color?: string;
}

/** A picture of one colour: its body tinted and outlined, its lines drawn. */
export const vectorPicture = (ownColor: string, body: string, line: string) =>
  function VectorPicture({ size = 24, color = ownColor }: VectorPictureProps) {
    return (
      <Svg
        width={size}
        height={size}
        viewBox="0 0 24 24"
        fill="none"
        stroke={color}
        strokeWidth={1.5}
        strokeLinecap="round"
        strokeLinejoin="round"
      >
        <Path d={body} fill={color} fillOpacity={0.16} />
        <Path d={line} />
      </Svg>
    );
  };
