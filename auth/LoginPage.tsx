/*
 * Draws the sign-in page and carries a login from typing to the home screen. On submit the
 * resolver checks the fields and, if needed, asks whether the account wants a code; only values
 * that pass reach the sign-in call. The user's feature flags then choose between the two homes.
 * The focus of the name input is shared state: while it is there, earlier names are offered and
 * the code field sends no question.
 */
import { router } from 'expo-router';
import { useState } from 'react';
import { useForm } from 'react-hook-form';
import { Image, View } from 'react-native';

import { KeyboardAwareScrollView } from '~/core/device/keyboard';
import { queryClient } from '~/core/query/queryClient';
import { ExperimentalFeatures, queryFeatureFlags } from '~/core/session/featureFlags';
import { queryIsmfaEnabled } from '~/core/session/queries';
import { useLoginMutation } from '~/core/session/signIn';
import { Button } from '~/core/ui/Button';
import { Card, CardContent, CardHeader } from '~/core/ui/Card';
import { Form } from '~/core/ui/Form';
import { FormControlProvider } from '~/core/ui/FormControlProvider';
import { FormField } from '~/core/ui/FormField';
import { FormControl } from '~/core/ui/FormItem';
import { FormRootMessage } from '~/core/ui/FormMessage';
import { Input } from '~/core/ui/Input';

import { AgreementRow } from './AgreementRow';
import { HistoryUsernameMatcher } from './HistoryUsernameMatcher';
import appIcon from './img/app_icon.png';
import background from './img/sign_in_bg.png';
import { noLogin, reasonOf, resolveLogin, UNKNOWN_MFA, type LoginValues } from './loginForm';
import { LoginItem } from './LoginItem';
import { MFAInputField } from './MFAInputField';

const NEW_HOME = '/(app)/(new)/(tabs)/(dashboard)/pdom/dashboard';
const LEGACY_HOME = '/(app)/(legacy)';

/**
 * Takes the flags from the cache or fetches them. If that fails the list is empty, so the user
 * lands in the legacy home and a sign-in that worked does not end as an error.
 */
async function homeOf(userNo: string) {
  const flags = await queryClient.ensureQueryData(queryFeatureFlags(userNo)).catch((): string[] => []);
  return flags.includes(ExperimentalFeatures.NewApp) ? NEW_HOME : LEGACY_HOME;
}

export function LoginPage() {
  // Nothing is checked before the first submit. After it the rules run again when a field loses
  // the focus and not at each key, which matters because the resolver may ask the back end about
  // the name typed so far.
  const form = useForm<LoginValues>({ defaultValues: noLogin, resolver: resolveLogin, reValidateMode: 'onBlur' });
  const { control, formState, setFocus, setValue } = form;
  const { isSubmitting, errors } = formState;
  // True while the name input has the focus.
  const [isNaming, setNaming] = useState(false);
  const { mutateAsync: signIn } = useLoginMutation();

  // Runs only when the resolver found no errors. The form counts as submitting until the promise
  // settles, so the inputs stay read-only and the button disabled while the home is being chosen
  // too.
  const submit = form.handleSubmit(async ({ username, password, mfa }) => {
    // Reads the cache without a request. The resolver or the code field has asked about this very
    // name before, so the answer is normally there. Only a plain yes lets the code through: a code
    // left over from another account is dropped when this one needs none.
    const isMfaEnabled = queryClient.getQueryData(queryIsmfaEnabled(username).queryKey);
    try {
      const { session } = await signIn({ userName: username, password, mfa: isMfaEnabled ? mfa : undefined });
      // Replaces the page, so that going back from the home does not lead to the sign-in again.
      router.replace(await homeOf(session.userNo));
    } catch (error) {
      // An error on `root` belongs to no field and does not outlast the next submit, so it can't
      // block another try.
      form.setError('root', { message: reasonOf(error) });
    }
  });

  return (
    <View className="flex-1 bg-primary">
      <Image source={background} resizeMode="cover" className="absolute inset-0 size-full" />
      <KeyboardAwareScrollView
        bottomOffset={16}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={{ flexGrow: 1, justifyContent: 'center', padding: 16 }}
      >
        <Card className="w-full max-w-md self-center rounded-xl">
          <CardHeader className="items-center pb-2">
            <Image source={appIcon} className="size-14" />
          </CardHeader>
          <CardContent className="gap-2 px-5">
            <Form {...form}>
              <FormControlProvider readOnly={isSubmitting}>
                <FormField
                  control={control}
                  name="username"
                  render={({ field }) => (
                    <LoginItem label="账号">
                      <FormControl focusable>
                        <Input
                          {...field}
                          onFocus={() => setNaming(true)}
                          onBlur={() => {
                            // This handler stands after the spread and replaces the field's own,
                            // so it must pass the blur on. Without that the form would not learn
                            // that the field was left and would skip its check on blur.
                            setNaming(false);
                            field.onBlur();
                          }}
                          placeholder="用户名/手机号"
                          returnKeyType="next"
                          submitBehavior="submit"
                          onSubmitEditing={() => setFocus('password')}
                          autoCapitalize="none"
                          autoComplete="username"
                        />
                      </FormControl>
                    </LoginItem>
                  )}
                />
                <View className="gap-2">
                  {isNaming && (
                    <HistoryUsernameMatcher
                      control={control}
                      onPick={name => {
                        // The name is set first, then the focus moves on. Leaving the name input
                        // closes the list and lets the code field ask about the picked name, which
                        // must be in the form by then.
                        setValue('username', name);
                        setFocus('password');
                      }}
                    />
                  )}
                  <FormField
                    control={control}
                    name="password"
                    render={({ field }) => (
                      <LoginItem
                        label="密码"
                        aside={
                          <Button variant="link" size="sm" className="px-0" onPress={() => router.push('/reset-password/step0')}>
                            忘记密码?
                          </Button>
                        }
                      >
                        <FormControl focusable>
                          <Input
                            {...field}
                            secureTextEntry
                            returnKeyType="go"
                            onSubmitEditing={() => void submit()}
                            autoComplete="current-password"
                          />
                        </FormControl>
                      </LoginItem>
                    )}
                  />
                  <MFAInputField control={control} isNaming={isNaming} />
                  <FormRootMessage control={control}>{errors.mfa?.type === UNKNOWN_MFA && errors.mfa.message}</FormRootMessage>
                  <AgreementRow control={control} />
                  <Button className="mt-2" disabled={isSubmitting} pending={isSubmitting} onPress={() => void submit()}>
                    登录
                  </Button>
                </View>
              </FormControlProvider>
            </Form>
          </CardContent>
        </Card>
      </KeyboardAwareScrollView>
    </View>
  );
}
