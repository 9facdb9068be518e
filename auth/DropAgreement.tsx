/*
 * Explains what withdrawing the consent means and offers two buttons, one to withdraw and one to
 * go back. Withdrawing changes two things: the store forgets that the agreement was signed, and
 * the user is signed out. The page does not navigate after that itself, it only changes the state.
 */
import { ScrollView, Text, View } from 'react-native';

import { Button } from '~/core/kit/Button';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { useNavigation } from '~/core/navigation/navigation';
import { signOutForGood } from '~/core/session/endLogin';
import { useAppDispatch } from '~/core/store/hooks';
import { dropSigned } from '~/shell/agreement/slice';

/** Takes back the consent to the privacy policy. Without it the app shows only the agreement. */
export function DropAgreement() {
  const styles = useThemedStyles(pageStyles, []);
  const dispatch = useAppDispatch();
  const { goBack } = useNavigation();
  // Both steps run in one press with nothing awaited between them, so no other handler sees the
  // consent gone and the sign-out not yet begun. Cancelling touches neither.
  const drop = () => {
    dispatch(dropSigned());
    signOutForGood();
  };
  return (
    <ScrollView bounces={false} overScrollMode="never" style={styles.page} contentContainerStyle={styles.content}>
      <Text style={styles.text}>
        如过您撤回对Tavrin账号隐私政策的同意，我们将会停止收集您的个人信息，但其他法律法规对于个人信息的保存期限有明确规定的除外。因为Tavrin服务的提供依赖于必要的个人信息的手机，如果您撤回同意，则视为您不同意我们继续向您提供Tavrin服务。是否撤回同意？
      </Text>
      <View style={styles.buttons}>
        <Button title="撤回" style={styles.button} onPress={drop} />
        <Button title="取消" type="plain" style={styles.button} onPress={goBack} />
      </View>
    </ScrollView>
  );
}

const pageStyles = styleFactory(theme => ({
  page: { backgroundColor: theme.fill_base },
  content: { padding: theme.h_spacing_lg, gap: theme.v_spacing_lg },
  text: { fontSize: theme.font_size_base, lineHeight: theme.font_size_base * 1.6, color: theme.color_text_paragraph },
  buttons: { flexDirection: 'row', gap: theme.h_spacing_lg },
  button: { flex: 1 },
}));
