import { FormRows, type Row } from '~/core/fields/FormRows';
import { AuthSelector } from '~/core/login/auth';
import { useAppSelector } from '~/core/store/hooks';

import { DocumentPhotos } from '../parts/DocumentPhotos';
import { REQUIRED } from '../parts/formLooks';
import { FormPage } from '../parts/FormPage';
import { saveAuthorizedUser } from './endpoints';
import front from './img/identity_card_front.png';
import reverse from './img/identity_card_reverse.png';
import { submitForReview, useCertification } from './useCertification';

const checkIdentityCard = (number: unknown) => (/^\d{17}[\dX]$/.test(String(number)) ? undefined : '请输入有效身份证号');

const rows: Row[] = [
  { label: '姓名', name: 'userName', rules: REQUIRED },
  { label: '身份证号', name: 'identityCard', autoCapitalize: 'characters', rules: REQUIRED, field: { validate: checkIdentityCard } },
];

const photos = [
  { name: 'sfzZmUrl', title: '身份证正面', holder: front },
  { name: 'sfzFmUrl', title: '身份证背面', holder: reverse },
];

/** Certifies the user by their identity card. */
export function UserAuth() {
  const form = useCertification(saveAuthorizedUser, photos, { userName: useAppSelector(AuthSelector.user)?.userName });
  return (
    <FormPage form={form} foot={submitForReview}>
      <FormRows rows={rows} />
      <DocumentPhotos label="身份证照片" photos={photos} />
    </FormPage>
  );
}
