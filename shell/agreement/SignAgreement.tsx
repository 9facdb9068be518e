import { Fragment } from 'react';
import { ScrollView, StatusBar, StyleSheet, Text, View } from 'react-native';

import { APP_DISPLAY_NAME } from '~/core/config/config';
import { exitApp } from '~/core/device/exitApp';
import { Button } from '~/core/kit/Button';
import { appThemeOverrides as theme } from '~/core/kit/theme';
import { useAppDispatch, useAppSelector } from '~/core/store/hooks';

import { AgreementSelector, AgreementSignedStatus, signAgreement } from './slice';
import { useAgreement } from './useAgreement';

/** Asks for the consent, or for a new one when the agreements have changed since. */
export function SignAgreement() {
  const dispatch = useAppDispatch();
  const changed = useAppSelector(AgreementSelector.signedStatus) === AgreementSignedStatus.expired;
  const links = useAgreement().map(({ name, open }, index) => (
    <Fragment key={name}>
      {index > 0 && '及'}
      <Text accessibilityRole="link" style={styles.link} onPress={open}>
        《{name}》
      </Text>
    </Fragment>
  ));

  return (
    <View style={styles.page}>
      <ScrollView contentContainerStyle={styles.content}>
        <Text accessibilityRole="header" style={styles.heading}>
          欢迎使用{APP_DISPLAY_NAME}
        </Text>
        {changed ? (
          <Text style={styles.text}>
            我们对{links}进行了更新，请确认。{'\n'}
            你选择[同意并进入]即表示充分阅读、理解并接受以上协议的全部内容{'\n'}
            你也可以选择[退出并关闭] {APP_DISPLAY_NAME}将无法继续为你提供产品或服务
          </Text>
        ) : (
          <Text style={styles.text}>
            你选择[同意并进入]即表示充分阅读、理解并接受{links}的全部内容。{'\n'}
            你也可以选择[退出并关闭]，{APP_DISPLAY_NAME}将无法为你提供产品或服务
          </Text>
        )}
      </ScrollView>
      <Button title="同意并进入" onPress={() => dispatch(signAgreement())} />
      <Button title="退出并关闭App" type="clear" size="small" color={theme.color_text_secondary} onPress={exitApp} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, gap: 12, padding: 24, paddingTop: 24 + (StatusBar.currentHeight ?? 25), backgroundColor: 'white' },
  content: { flexGrow: 1, paddingTop: 72, gap: 32 },
  heading: { fontSize: 24, lineHeight: 34, fontWeight: 'bold', textAlign: 'center', color: '#333333' },
  text: { fontSize: 16, lineHeight: 28, color: theme.color_text_base },
  link: { color: theme.brand_primary },
});
