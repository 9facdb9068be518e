import { useRef, useState } from 'react';
import { Image, StyleSheet, View, type ViewProps } from 'react-native';

import { notifyPromise } from '~/core/kit/errorNotice';
import { useOneAtATime } from '~/core/state/useOneAtATime';
import { Button } from '~/core/ui/Button';

import { toShownAddress } from './mediaSource';
import { putOSSObject } from './putOSSObject';
import { SignatureSurface, type SignatureSurfaceHandle } from './SignatureSurface';

export interface SignaturePadProps extends Omit<ViewProps, 'children'> {
  /** The address of the stored picture. It stands until a new one has been saved. */
  value?: string | null;
  onChange: (address: string) => void;
  /** Hears of each upload, for `form.hold`. It ends after `onChange`. */
  onUpload?: (upload: Promise<unknown>) => void;
  /** 保存 was pressed with nothing drawn. */
  onEmpty?: () => void;
}

/** A signature: drawn, stored as a picture, shown, and drawn anew. */
export function SignaturePad({ value, onChange, onUpload, onEmpty, ...props }: SignaturePadProps) {
  const surface = useRef<SignatureSurfaceHandle>(null);
  const [isSigningAgain, setIsSigningAgain] = useState(false);

  async function store(drawing: Promise<string>) {
    const { url } = await putOSSObject(await drawing, { type: 'image/png' });
    onChange(url);
    setIsSigningAgain(false);
    surface.current?.reset();
  }
  const [save, isSaving] = useOneAtATime(() => {
    const drawing = surface.current?.getDataURL();
    if (!drawing) return void onEmpty?.();
    const upload = store(drawing);
    onUpload?.(upload);
    return notifyPromise(upload, '上传签名文件');
  });

  return (
    <View {...props}>
      {value && !isSigningAgain ? (
        <>
          <View style={styles.area}>
            <Image aria-label="签名" source={{ uri: toShownAddress(value) }} resizeMode="contain" style={StyleSheet.absoluteFill} />
          </View>
          <View className="flex-row p-4">
            <Button className="flex-1" onPress={() => setIsSigningAgain(true)}>
              重新签名
            </Button>
          </View>
        </>
      ) : (
        <>
          <SignatureSurface ref={surface} disabled={isSaving} style={styles.area} />
          <View className="flex-row gap-4 p-4">
            <Button variant="secondary" className="flex-1" disabled={isSaving} onPress={() => surface.current?.reset()}>
              重置
            </Button>
            <Button className="flex-1" disabled={isSaving} onPress={() => void save()}>
              保存
            </Button>
          </View>
        </>
      )}
    </View>
  );
}

const styles = StyleSheet.create({ area: { width: '100%', aspectRatio: 0.8, backgroundColor: 'rgb(242, 242, 242)' } });
