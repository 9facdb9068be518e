import { useEffect, useState } from 'react';
import { ActivityIndicator, Text, View } from 'react-native';

import { Button } from '~/core/kit/Button';
import { Loading, PureHud } from '~/core/kit/Hud';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { styleFactory, useTheme, useThemedStyles } from '~/core/kit/ThemeProvider';
import { TouchableView } from '~/core/kit/TouchableView';
import { goBack } from '~/core/navigation/navigation';
import { useAppDispatch, useAppSelector } from '~/core/store/hooks';

import { loginCodeCheck, ssoLogin } from './slice';

/** Lets the user confirm that a sign-in on the web platform is theirs. */
export function ScanLogin({ id }: { id: string }) {
  const dispatch = useAppDispatch();
  const theme = useTheme();
  const styles = useThemedStyles(loginStyles);
  const { codeId, valid, checkRequest, authRequest } = useAppSelector(state => state.scanLogin);
  const isCurrent = id === codeId;
  const shouldCheck = !isCurrent || (!checkRequest.isRequesting && Boolean(checkRequest.lastRequestFail));
  const hasEmpowered = isCurrent && authRequest.lastSuccessTime !== undefined;

  // Only a check of this opening can have failed.
  const [opening] = useState(() => ({ time: Date.now(), needsCheck: shouldCheck }));
  const hasFailed = shouldCheck && isCurrent && (checkRequest.lastRequestTime ?? 0) >= opening.time;
  useEffect(() => {
    if (opening.needsCheck) void dispatch(loginCodeCheck(id));
  }, [opening, dispatch, id]);
  useEffect(() => {
    if (hasEmpowered) goBack();
  }, [hasEmpowered]);

  if (checkRequest.isRequesting || (shouldCheck && !hasFailed)) {
    return (
      <View style={[styles.screen, styles.checking]}>
        <ActivityIndicator size="small" color={theme.brand_primary} />
        <Text style={styles.text}>checking...</Text>
      </View>
    );
  }
  if (hasFailed) {
    return (
      <View style={styles.screen}>
        <TouchableView role="button" feedback="opacity" onPress={() => void dispatch(loginCodeCheck(id))} style={styles.retry}>
          <Text style={styles.text}>登录码校验失败</Text>
          <Text style={styles.text}>请重试</Text>
        </TouchableView>
      </View>
    );
  }
  return (
    <View style={styles.screen}>
      <LegacyIonicons name="ios-desktop" size={72} color={valid ? theme.brand_primary : theme.color_text_disabled} />
      <View style={styles.texts}>
        <Text style={styles.text}>{valid ? '即将在浏览器登录' : '二维码已失效'}</Text>
        <Text style={styles.text}>{valid ? '请确认是否本人操作' : '请尝试刷新网页重新获取'}</Text>
      </View>
      <View style={styles.buttons}>
        {valid && <Button title="确认登录" onPress={() => void dispatch(ssoLogin(id))} />}
        <Button type="plain" title="取消" onPress={goBack} />
      </View>
      <PureHud visible={isCurrent && authRequest.isRequesting}>
        <Loading large />
      </PureHud>
    </View>
  );
}

const loginStyles = styleFactory(theme => ({
  screen: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: theme.v_spacing_xl, backgroundColor: theme.fill_base },
  checking: { flexDirection: 'row', gap: theme.h_spacing_sm },
  retry: { padding: theme.v_spacing_lg },
  text: { fontSize: theme.font_size_base, lineHeight: 22, textAlign: 'center', color: theme.color_text_secondary },
  texts: { marginVertical: theme.v_spacing_xl },
  buttons: { alignSelf: 'stretch', gap: theme.v_spacing_md },
}));
