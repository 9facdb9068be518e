import { useState } from 'react';
import { Image, StyleSheet, View, type ImageProps, type ImageStyle, type LayoutRectangle } from 'react-native';

import { quarterTurnsOf, type DeviceOrientation } from './orientation';

function fitted({ width, height }: LayoutRectangle, turns: number): ImageStyle {
  const transform = [{ rotate: `${turns * 90}deg` }];
  if (turns % 2 === 0) return { width, height, transform };
  return { width: height, height: width, left: (width - height) / 2, top: (height - width) / 2, transform };
}

/** A taken picture over the camera's view, turned so that it lies as it was seen there. */
export function PicturePreview({ orientation, style, ...props }: ImageProps & { orientation: DeviceOrientation }) {
  const [box, setBox] = useState<LayoutRectangle>();
  return (
    <View style={StyleSheet.absoluteFill} onLayout={event => setBox(event.nativeEvent.layout)}>
      <Image fadeDuration={0} {...props} style={[styles.whole, box && fitted(box, quarterTurnsOf(orientation)), style]} />
    </View>
  );
}

const styles = StyleSheet.create({ whole: { position: 'absolute', width: '100%', height: '100%' } });
