/*
 * Shows image and video fields in one form, with the form's current values printed as JSON below
 * them. The rows are plain data for `FormRows`, and each `name` ties a row to a value of the form.
 * `Values` reads those values from the form around it, so it must stay inside `Form`.
 */
import { useState } from 'react';
import { Text } from 'react-native';

import { FormRows, type Row } from '~/core/fields/FormRows';
import { createForm } from '~/core/form/createForm';
import { Form } from '~/core/form/Form';
import { useFormValue } from '~/core/form/useFormValue';
import { SafeInputScrollView } from '~/core/kit/SafeInputScrollView';
import { formatOSSURL } from '~/core/media/objectAddress';
import { oss } from '~/core/media/putOSSObject';

import { SignedIn } from './PickOrganization';

const demo = (name: string) => formatOSSURL(oss.bucket, oss.endpoint, `demo/${name}`);

const rows: Row[] = [
  { label: '现场照片', name: 'photos', control: 'images', mediaType: 'image' },
  { label: '图片和视频', name: 'media', control: 'images', mediaType: ['image', 'video'], maxLength: 5 },
  { label: '新的在前', name: 'first', control: 'images', addItemPosition: 'start', sourceType: 'library', mediaType: 'image' },
  { label: '只读', name: 'done', control: 'images', readOnly: true },
];

/**
 * `photos` and `first` have no entry and start out undefined. `demo` takes one parameter, so the
 * index that `map` also passes does no harm.
 */
const initialValues = {
  media: [demo('transformer.jpg'), demo('fan.mp4'), demo('panels.jpg')],
  done: ['switchgear.jpg', 'meter.jpg', 'crack.jpg', 'tower.jpg', 'gone.jpg', 'note.amr'].map(demo),
};

const Values = () => <Text style={{ padding: 12, fontSize: 11 }}>{useFormValue(values => JSON.stringify(values, null, 1))}</Text>;

export default function MediaWall() {
  // Created once per mount; a new form on each render would drop what was entered.
  const [form] = useState(() => createForm({ initialValues }));
  return (
    <SignedIn>
      <Form form={form}>
        <SafeInputScrollView>
          <FormRows title="附件" rows={rows} />
          <Values />
        </SafeInputScrollView>
      </Form>
    </SignedIn>
  );
}
