import { useRef, useState } from 'react';
import { Image, View, type ImageProps, type ImageSourcePropType, type StyleProp, type ViewStyle } from 'react-native';

import { Alert } from '~/core/device/alert';
import { useFormInstance } from '~/core/form/Form';
import { useFieldInput, type FieldOptions } from '~/core/form/useFieldInput';
import { Button } from '~/core/kit/Button';
import { notifyPromise } from '~/core/kit/errorNotice';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { TouchableView, type TouchableViewProps } from '~/core/kit/TouchableView';
import { pickImage } from '~/core/media/pickImage';
import { putOSSObject } from '~/core/media/putOSSObject';
import { useMedia } from '~/core/media/useMedia';

type PictureProps = Omit<ImageProps, 'source' | 'style' | 'defaultSource'> & { defaultSource?: ImageSourcePropType };

export interface FieldImageProps extends PictureProps, Pick<TouchableViewProps, 'hitSlop'> {
  name: string;
  field?: FieldOptions;
  /** Of the area that is tapped, which has no size of its own. */
  style?: StyleProp<ViewStyle>;
}

/** One photo of a document. It is uploaded as soon as it is picked, and the form holds its address. */
export function FieldImage({ name, field, hitSlop, style, 'aria-label': label, ...picture }: FieldImageProps) {
  const form = useFormInstance();
  const view = useRef<View>(null);
  const { input, meta, hintError } = useFieldInput(name, field, view);
  const address = typeof input.value === 'string' ? input.value : '';
  const picks = useRef(0);

  async function pick() {
    const picked = await pickImage({ sourceType: ['camera', 'library'], mediaType: ['image', 'video'] }).catch(() => undefined);
    const [image] = picked?.type === 'picked' ? picked.images : [];
    if (!image) return;
    const turn = ++picks.current;
    const upload = putOSSObject(image.path, { type: image.mime, filename: image.filename }).then(({ url }) => {
      if (turn === picks.current) input.onChange(url);
    });
    form.hold(upload);
    await notifyPromise(upload, '上传');
  }

  return (
    <View ref={view} collapsable={false} style={style}>
      <TouchableView role="button" aria-label={label} feedback="opacity" hitSlop={hitSlop} style={styles.area} onPress={() => void pick()}>
        {address ? <Photo key={address} address={address} {...picture} /> : <Picture source={picture.defaultSource} />}
      </TouchableView>
      {hintError && (
        <Button
          type="clear"
          size="small"
          color="error"
          icon={errorIcon}
          aria-label={meta.error}
          style={styles.error}
          onPress={() => Alert.alert('提醒', meta.error)}
        />
      )}
    </View>
  );
}

const errorIcon = { type: LegacyIonicons, name: 'ios-information-circle-outline' };

const Picture = (props: ImageProps) => props.source !== undefined && <Image resizeMode="contain" {...props} style={styles.picture} />;

function Photo({ address, defaultSource, ...props }: PictureProps & { address: string }) {
  const { mediaType, image } = useMedia({ uri: address });
  const [isShown, setIsShown] = useState(false);
  return (
    <>
      {!isShown && <Picture source={defaultSource} />}
      {mediaType && <Picture {...props} source={image} onLoad={() => setIsShown(true)} />}
    </>
  );
}

const styles = StyleSheet.create({
  area: { flex: 1 },
  picture: { position: 'absolute', width: '100%', height: '100%' },
  error: { position: 'absolute', top: 0, right: 0 },
});
