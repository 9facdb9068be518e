/*
 * Draws the consent line of the sign-in form: a checkbox, two links to the agreement texts, and a
 * hint below them. Checkbox and row both write the `agree` field of the form behind `control`, so
 * a press on the row does the same as one on the small box. The links push the shared web page
 * screen and leave the field alone.
 */
import { router } from 'expo-router';
import { useController, type Control } from 'react-hook-form';
import { View } from 'react-native';

import { PRIVACY_AGREEMENT_URL, SERCIE_AGREEMENT_URL } from '~/core/config/config';
import { turnedOver } from '~/core/device/secondTap';
import { normalizeParams } from '~/core/navigation/params';
import { Checkbox } from '~/core/ui/Checkbox';
import { cn } from '~/core/ui/cn';
import { useFormControlContext } from '~/core/ui/FormControlProvider';
import { Pressable } from '~/core/ui/Pressable';
import { Text } from '~/core/ui/Text';

import type { LoginValues } from './loginForm';

/** Opens the page under the given title. */
function PageLink({ name, title, uri }: { name: string; title: string; uri: string }) {
  const open = () => router.push({ pathname: '/CommonWebpage', params: normalizeParams({ source: { uri }, title }) });
  return (
    <Text role="link" onPress={open} className="text-primary">
      {name}
    </Text>
  );
}

export function AgreementRow({ control }: { control: Control<LoginValues> }) {
  const { field, fieldState } = useController({ control, name: 'agree' });
  // While the sign-in is being sent the form is read-only, and then neither the row nor the box
  // can change the consent.
  const { readOnly } = useFormControlContext();
  // The error stays in the form until the next validation, so the value is looked at too. Ticking
  // the box thus turns the red hint back at once, although `invalid` may still be true.
  const isMissing = fieldState.invalid && !field.value;
  return (
    <Pressable
      role="none"
      accessible={false}
      disabled={readOnly}
      onPress={() => {
        turnedOver();
        field.onChange(!field.value);
      }}
      className="flex-row items-start gap-2.5 py-1"
    >
      <Checkbox
        ref={field.ref}
        aria-label="同意以上协议"
        checked={field.value}
        onCheckedChange={field.onChange}
        disabled={readOnly}
        className={cn('mt-0.5', isMissing && 'border-destructive')}
      />
      <View className="flex-1 gap-1">
        <Text className="text-xs leading-5">
          同意
          <PageLink name="《软件许可及服务协议》" title="软件许可及服务协议" uri={SERCIE_AGREEMENT_URL} />及
          <PageLink name="《隐私政策指引》" title="隐私政策指引" uri={PRIVACY_AGREEMENT_URL} />
        </Text>
        <Text className={cn('text-xs text-muted-foreground', isMissing && 'text-destructive')}>
          {isMissing ? '请阅读并同意以上协议' : '登录代表您已阅读并同意以上协议'}
        </Text>
      </View>
    </Pressable>
  );
}
