import { useState } from 'react';
import { Image, type ImageProps, type ImageSourcePropType } from 'react-native';

import { StyleSheet } from '~/core/kit/StyleSheet';
import file from '~/img/place_holder_file.png';
import pending from '~/img/place_holder_pending.gif';

import type { CommonMediaSource } from './mediaSource';
import { useMedia } from './useMedia';

/** An image view that says so when a picture can't be had. */
function MediaImage({ source, onError, ...props }: ImageProps & { source: ImageSourcePropType }) {
  const [broken, setBroken] = useState<ImageSourcePropType>();
  return (
    <Image
      defaultSource={pending}
      {...props}
      source={broken === source ? file : source}
      onError={event => {
        setBroken(source);
        onError?.(event);
      }}
    />
  );
}

export interface AssetProps extends Omit<ImageProps, 'source'> {
  source: CommonMediaSource;
}

const points = (length: unknown) => (typeof length === 'number' ? length : undefined);

/** A thumbnail of an attachment. It loads again only when its address or size changes. */
export function Asset({ source, style, ...props }: AssetProps) {
  const { width, height } = StyleSheet.flatten(style) ?? {};
  const { image } = useMedia({ ...source, width: points(width), height: points(height) });
  return <MediaImage {...props} style={style} source={image} />;
}
