import { range } from 'es-toolkit';
import { useId } from 'react';
import { View, type StyleProp, type ViewStyle } from 'react-native';
import Svg, { Defs, Pattern, Rect, Text } from 'react-native-svg';

interface TextTileProps {
  text: string;
  fontSize?: number;
  textColor?: string;
  textOpacity?: number;
  style?: StyleProp<ViewStyle>;
}

const DEGREES = 15;
const SLANT = (DEGREES * Math.PI) / 180;
const ROWS = 5;

/** A watermark: the text aslant, over and over. It takes no touches. */
export function TextTile({ text, fontSize = 12, textColor = 'rgba(157,157,157,0.7)', textOpacity, style }: TextTileProps) {
  const id = useId();
  const length = text.length * fontSize;
  const width = length * Math.cos(SLANT) + 120;
  const height = Math.max(length * Math.sin(SLANT), fontSize) + 40;
  const places = range(ROWS).flatMap(row => {
    const x = width / 2 + (((2 * row * width) / ROWS) % width);
    const y = row * height + (height + fontSize) / 2;
    // What the shift pushes out on the right comes in again on the left.
    return [x, x - width].map(at => ({ x: at, y }));
  });
  return (
    <View aria-hidden pointerEvents="none" style={style}>
      <Svg width="100%" height="100%">
        <Defs>
          <Pattern id={id} patternUnits="userSpaceOnUse" width={width} height={ROWS * height}>
            {places.map(({ x, y }, at) => (
              <Text
                key={at}
                x={x}
                y={y}
                transform={`rotate(${-DEGREES} ${x} ${y})`}
                textAnchor="middle"
                fontFamily="sans-serif"
                fontSize={fontSize}
                fill={textColor}
                fillOpacity={textOpacity}
              >
                {text}
              </Text>
            ))}
          </Pattern>
        </Defs>
        <Rect width="100%" height="100%" fill={`url(#${id})`} />
      </Svg>
    </View>
  );
}
