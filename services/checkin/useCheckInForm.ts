import { useEffect, useState } from 'react';

import { discardPicture } from '~/core/device/pictureFiles';
import type { FormInstance } from '~/core/form/FormInstance';
import { useScreenForm } from '~/core/form/useScreenForm';
import { isLocalFile } from '~/core/kit/isLocalFile';
import { putOSSObject } from '~/core/media/putOSSObject';
import { NotificationUtils } from '~/core/notice/NotificationUtils';
import { useRunSaga } from '~/core/store/tasks';
import { useConstant } from '~/core/tools/reactHooks';

import { PHOTO_TYPE } from './photos';
import type { CheckInValues } from './records';
import { submitCheckin } from './tasks';

/** Each stored photo enters the form at once, so that another attempt doesn't upload it again. */
async function uploadPhotos(form: FormInstance<CheckInValues>, signal: AbortSignal) {
  for (const [index, address] of (form.getState().values.attachments ?? []).entries()) {
    if (!isLocalFile(address)) continue;
    const { url } = await putOSSObject(address, { type: PHOTO_TYPE, signal });
    form.change(`attachments[${index}]`, url);
  }
}

/** The check-in that is being completed. Leaving the screen drops it, unless the server has been asked to save it already. */
export function useCheckInForm(initialValues: CheckInValues) {
  const runSaga = useRunSaga();
  const [isDone, setIsDone] = useState(false);
  const leaving = useConstant(() => new AbortController());
  const taken = useConstant<string[]>(() => []);
  useEffect(
    () => () => {
      leaving.abort();
      for (const uri of taken) discardPicture(uri);
    },
    [leaving, taken],
  );

  const form = useScreenForm<CheckInValues>({
    initialValues,
    async onSubmit(_, self) {
      try {
        await uploadPhotos(self, leaving.signal);
        if (leaving.signal.aborted) return;
        await runSaga(submitCheckin, self.getState().values).toPromise();
        setIsDone(true);
      } catch {
        if (!leaving.signal.aborted) NotificationUtils.notified({ type: 'error', text: '签到失败' });
      }
    },
  });

  const addPhoto = (uri: string) => {
    taken.push(uri);
    form.change('attachments', [...(form.getState().values.attachments ?? []), uri]);
  };
  return { form, isDone, addPhoto };
}
