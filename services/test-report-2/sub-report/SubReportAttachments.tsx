import { call } from '~/core/api/call';
import { WEB_BASE_URL } from '~/core/config/config';
import { FieldInputItem } from '~/core/form/FieldInputItem';
import { useFormInstance } from '~/core/form/Form';
import { useFieldValue } from '~/core/form/useFormValue';
import { notifyError, notifyPromise } from '~/core/kit/errorNotice';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { formFile } from '~/core/media/formFile';
import { ImageWall } from '~/core/media/ImageWall';
import { pickImage, type PickedImage } from '~/core/media/pickImage';
import { useOneAtATime } from '~/core/state/useOneAtATime';

import { uploadfile } from '../endpoints';
import type { Attachment } from '../records';

const sourceOf = ({ url, name }: Attachment) => ({ uri: `${WEB_BASE_URL}/web${url}`, filename: name });

/** The files of the sub-report in the form around. Each is uploaded at once, and belongs to it from the next save. */
export function SubReportAttachments() {
  const form = useFormInstance();
  const attachments = useFieldValue<Attachment[] | null | undefined>('fjlist');

  async function upload(picked: PickedImage) {
    const uploaded = await call(uploadfile, await formFile(picked));
    form.change('fjlist', [...(form.getState().values.fjlist ?? []), uploaded]);
  }
  const [add] = useOneAtATime(async () => {
    const result = await pickImage({ multiple: false }).catch(error => notifyError(error, '无法添加附件'));
    const picked = result?.type === 'picked' && result.images[0];
    if (!picked) return;
    const work = upload(picked);
    form.hold(work);
    void notifyPromise(work, '上传');
  });

  return (
    <FieldInputItem name="fjlist" label="附件" divider={false} style={styles.row}>
      {({ input }) => (
        <ImageWall
          data={attachments}
          getItemSource={sourceOf}
          onDataChange={input.onChange}
          onAddPress={event => {
            event.preventDefault();
            void add();
          }}
        />
      )}
    </FieldInputItem>
  );
}

const styles = StyleSheet.create({ row: { marginTop: 8 } });
