import { call } from '~/core/api/call';
import type { Endpoint } from '~/core/api/endpoint';
import { useAppDispatch } from '~/core/store/hooks';

import { withUploadedPhotos, type DocumentPhoto } from '../parts/DocumentPhotos';
import { useSellingForm } from '../parts/useSellingForm';
import { loadSDUserInfo } from '../slice';
import type { Certification } from './endpoints';

export const submitForReview = { title: '提交审核', operation: '提交' };

/** The form of a certification. Once it is sent, the profile is loaded again for its new state. */
export function useCertification(save: Endpoint<Certification, unknown>, photos: readonly DocumentPhoto[], initialValues?: Certification) {
  const dispatch = useAppDispatch();
  return useSellingForm<Certification>({
    initialValues,
    async save(values, form) {
      await call(save, await withUploadedPhotos(photos, values, form));
      void dispatch(loadSDUserInfo());
    },
  });
}
