import { Text, View, type ImageSourcePropType } from 'react-native';

import { asNoticeError } from '~/core/errors/errorWording';
import type { FormInstance } from '~/core/form/FormInstance';
import { isLocalFile } from '~/core/kit/isLocalFile';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { getMediaTypeSync, MediaType } from '~/core/media/mediaType';
import { putOSSObject } from '~/core/media/putOSSObject';

import licenceHolder from '../img/business_license_holder.png';
import { FieldImage } from './FieldImage';

/** A document that a form asks for a photo of. */
export interface DocumentPhoto {
  name: string;
  title: string;
  holder: ImageSourcePropType;
}

export const licence: readonly DocumentPhoto[] = [{ name: 'yyzzUrl', title: '企业营业执照', holder: licenceHolder }];

/** Required photos side by side, under one label. */
export function DocumentPhotos({ label, photos }: { label: string; photos: readonly DocumentPhoto[] }) {
  const styles = useThemedStyles(photoStyles, []);
  return (
    <View style={styles.block}>
      <Text style={styles.label}>{label}</Text>
      <View style={styles.photos}>
        {photos.map(({ name, title, holder }) => (
          <FieldImage
            key={name}
            name={name}
            aria-label={title}
            field={{ rules: { required: true, message: `请上传${title}照片` } }}
            defaultSource={holder}
            style={styles.photo}
          />
        ))}
      </View>
    </View>
  );
}

/** The values to send. A photo that still lies on the phone is uploaded first, and the form keeps its address for another attempt. */
export async function withUploadedPhotos<Values extends object>(
  photos: readonly DocumentPhoto[],
  values: Values,
  form: FormInstance<Values>,
) {
  let sent = values;
  for (const { name, title } of photos) {
    const address: unknown = Reflect.get(values, name);
    if (typeof address !== 'string' || !address || !isLocalFile(address)) continue;
    // The address is a record's, and what is uploaded becomes public: it must not name just any file of the app.
    if (getMediaTypeSync({ uri: address }) !== MediaType.image) throw asNoticeError(`请上传${title}照片`);
    const { url } = await putOSSObject(address);
    form.change(name, url);
    sent = { ...sent, [name]: url };
  }
  return sent;
}

const photoStyles = styleFactory(theme => ({
  block: { paddingHorizontal: theme.h_spacing_lg, paddingVertical: theme.v_spacing_md, backgroundColor: theme.fill_base },
  label: { marginBottom: theme.v_spacing_md, fontSize: theme.font_size_base, color: theme.color_text_caption },
  photos: { flexDirection: 'row', justifyContent: 'space-between' },
  photo: { width: '49%', aspectRatio: 1.5 },
}));
