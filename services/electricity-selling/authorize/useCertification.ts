import { call } from '~/core/api/call';
import type { Endpoint } from '~/core/api/endpoint';
import { useClosingForm } from '~/core/form/useClosingForm';
import { afterWrite } from '~/core/state/afterWrite';
import { useAppDispatch } from '~/core/store/hooks';

import { withUploadedPhotos, type DocumentPhoto } from '../parts/DocumentPhotos';
import { loadSDUserInfo } from '../slice';
import type { Certification } from './endpoints';

export const submitForReview = { title: '提交审核', operation: '提交' };

/** The form of a certification. Once it is sent, the profile is loaded again for its new state. */
export function useCertification(save: Endpoint<Certification, unknown>, photos: readonly DocumentPhoto[], initialValues?: Certification) {
  const dispatch = useAppDispatch();
  return useClosingForm<Certification>({
    initialValues,
    // An identity card must not lie on the phone as plain text.
    keeps: false,
    async save(values, form) {
      const body = await withUploadedPhotos(photos, values, form);
      await afterWrite(call(save, body), () => void dispatch(loadSDUserInfo()));
    },
    subject: '认证资料',
  });
}
