import { router } from 'expo-router';

import { PRIVACY_AGREEMENT_URL, SERCIE_AGREEMENT_URL } from '~/core/config/config';
import { normalizeParams } from '~/core/navigation/params';

const agreement = (name: string, url: string) => ({
  name,
  url,
  open: () => router.navigate({ pathname: '/CommonWebpage', params: normalizeParams({ source: { uri: url }, title: name }) }),
});

const agreements = [agreement('软件许可及服务协议', SERCIE_AGREEMENT_URL), agreement('隐私政策指引', PRIVACY_AGREEMENT_URL)];

/** What a user consents to; `open` shows the text inside the group of screens that the user is in. */
export const useAgreement = () => agreements;
