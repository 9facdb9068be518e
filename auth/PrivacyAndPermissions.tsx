/*
 * Draws a short menu from a table: the privacy policy in the web page screen, the withdrawal of
 * consent, and the permissions.
 */
import { ScrollView } from 'react-native';

import { PRIVACY_AGREEMENT_URL } from '~/core/config/config';
import { ListItem } from '~/core/kit/ListItem';
import { useNavigation } from '~/core/navigation/navigation';

/**
 * `to` is both the target and the row's key, so each may occur once. Entries without `params`
 * navigate with undefined.
 */
const entries = [
  { title: '隐私政策指引', to: 'CommonWebpage', params: { source: { uri: PRIVACY_AGREEMENT_URL }, title: '隐私政策指引' } },
  { title: '撤回同意隐私政策', to: 'DropAgreement' },
  { title: '权限说明', to: 'PermissionManager' },
];

export function PrivacyAndPermissions() {
  const { navigate } = useNavigation();
  return (
    <ScrollView bounces={false} overScrollMode="never">
      {entries.map(({ title, to, params }) => (
        <ListItem key={to} title={title} arrow divider onPress={() => navigate(to, params)} />
      ))}
    </ScrollView>
  );
}
