/*
 * Shows what deleting an account means and offers the button that does it. The button opens after
 * a countdown, asks once more, then dispatches the deletion and tells how it ended. There are
 * three ends: done, failed with the account still there, and unknown, where the login is ended
 * here so that the next sign-in gives the answer.
 */
import { ScrollView, Text, type ViewStyle } from 'react-native';

import { Alert } from '~/core/device/alert';
import { confirm } from '~/core/device/confirm';
import { Button } from '~/core/kit/Button';
import { notifyError } from '~/core/kit/errorNotice';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { styleFactory, useTheme, useThemedStyles } from '~/core/kit/ThemeProvider';
import { AuthSelector } from '~/core/login/auth';
import { deleteAccount } from '~/core/session/authFlow';
import { endLogin } from '~/core/session/endLogin';
import { useCountdown } from '~/core/state/useCountdown';
import { AsyncSelectors } from '~/core/store/asyncThunk';
import { useAppSelector, useAppStore } from '~/core/store/hooks';
import { isRecord } from '~/core/tools/isRecord';

/** Leaves time to read before an account can be deleted for good. */
export function DeleteAccount() {
  const styles = useThemedStyles(pageStyles, []);
  const { brand_primary } = useTheme();
  return (
    <ScrollView bounces={false} overScrollMode="never" style={styles.page} contentContainerStyle={styles.content}>
      <LegacyIonicons name="md-power" size={56} color={brand_primary} style={styles.icon} />
      <Text style={styles.heading}>注销后您的账号将发生如下变化：</Text>
      <Text style={styles.heading}>永久注销，无法登录</Text>
      <Text style={styles.text}>为了保障您的用户权利，注销后我们会永久删除您的数据</Text>
      <Text style={styles.heading}>此账号关联的信息将无法找回</Text>
      <Text style={styles.text}>为了保障您的数据安全，注销后我们会永久删除本账号相关的设备台账数据、业务数据，无法恢复。</Text>
      <DeleteAccountAction style={styles.action} />
    </ScrollView>
  );
}

export function DeleteAccountAction({ style }: { style?: ViewStyle }) {
  const store = useAppStore();
  // The pending state comes from the store and not from this component, so a button mounted anew
  // during a deletion is still disabled.
  const isPending = useAppSelector(state => AsyncSelectors.isActionPending(state, deleteAccount));
  const [remaining] = useCountdown(10_000);
  // Rounded up, so the label counts from 10s to 1s and the suffix goes just when the button opens:
  // 9,400 ms left reads 10s, 1 ms reads 1s, and 0 gives no suffix.
  const wait = remaining > 0 ? `（${Math.ceil(remaining / 1000)}s）` : '';

  const remove = async () => {
    // Read before the deletion is sent, because both messages need the number after the login may
    // have ended and taken the user out of the store.
    const userNo = AuthSelector.user(store.getState())?.userNo;
    try {
      await store.dispatch(deleteAccount()).unwrap();
      Alert.alert('', `账号【${userNo}】已注销，请切换其他账号登陆`);
    } catch (error) {
      // A login that ended meanwhile may have ended by it.
      if (!isRecord(error) || !['UnknownOutcomeError', 'AbortError'].includes(String(error.name))) return notifyError(error);
      // Only a sign-in tells.
      endLogin();
      // Comes after the login has ended and therefore uses the number kept from the start. It says
      // only that the account may be gone.
      Alert.alert('', `账号【${userNo}】可能已注销，请重新登录确认`);
    }
  };
  // A refused confirmation ends here, with nothing sent.
  const ask = async () => {
    if (await confirm({ title: '', message: '注销账号操作不可撤销，确定要注销账号吗', yes: '注销', style: 'destructive' })) await remove();
  };

  return (
    <Button
      title={isPending ? '注销中...' : `已知晓，确认注销${wait}`}
      loading={isPending}
      disabled={isPending || remaining > 0}
      onPress={() => void ask()}
      style={style}
    />
  );
}

const pageStyles = styleFactory(theme => ({
  page: { backgroundColor: theme.fill_base },
  content: { padding: theme.h_spacing_lg },
  icon: { alignSelf: 'center', marginVertical: theme.v_spacing_lg },
  heading: { marginTop: theme.v_spacing_lg, fontSize: theme.font_size_caption, fontWeight: 'bold', color: theme.color_text_base },
  text: {
    marginTop: theme.v_spacing_sm,
    fontSize: theme.font_size_base,
    lineHeight: theme.font_size_base * 1.5,
    color: theme.color_text_paragraph,
  },
  action: { marginTop: theme.v_spacing_lg * 2 },
}));
