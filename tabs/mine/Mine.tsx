/*
 * Draws the user's own page: a header with avatar and name above a scrolling list of settings
 * rows. The sign-in state from the store decides both parts. Signed in, a press on the avatar
 * picks a new picture and the account rows are shown; signed out, the header itself opens the
 * sign-in screen. The other rows stay in both states and lead to their screens by the global
 * router.
 */
import { router } from 'expo-router';
import { ScrollView, Text, View } from 'react-native';

import { SERCIE_AGREEMENT_URL } from '~/core/config/config';
import { HeaderBackground, headerBackgroundRatio } from '~/core/kit/HeaderBackground';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { TouchableView } from '~/core/kit/TouchableView';
import { AuthSelector } from '~/core/login/auth';
import { normalizeParams } from '~/core/navigation/params';
import { Avatar } from '~/core/people/Avatar';
import { usePickUserAvatar } from '~/core/people/usePickUserAvatar';
import { useLogoutMutation } from '~/core/session/endLogin';
import { useAppShallowEqualSelector } from '~/core/store/hooks';

import { PushSettingItem } from './PushSettingItem';
import { SettingsItem } from './SettingsItem';
import { VersionItem } from './VersionItem';

/**
 * Needs no hook, because expo-router's router object works outside components. The source is a
 * nested object, so the params go through normalizeParams before they reach the route.
 */
const openAgreement = () =>
  router.navigate({
    pathname: '/CommonWebpage',
    params: normalizeParams({ source: { uri: SERCIE_AGREEMENT_URL }, title: '软件许可及服务协议' }),
  });

/** The user's own page, a tab in both generations. */
export function Mine() {
  const styles = useThemedStyles(mineStyles, []);
  // The selector builds a new object at each run, so the plain identity check would see a change
  // every time. The shallow comparison redraws the page only when isLogged or userName differs.
  const { isLogged, userName } = useAppShallowEqualSelector(state => ({
    isLogged: AuthSelector.isLogged(state),
    userName: AuthSelector.user(state)?.userName,
  }));
  const pickAvatar = usePickUserAvatar();
  const logout = useLogoutMutation();

  // Only one of the two nested touchables has a handler at a time. Signed in, the outer onPress is
  // undefined and the avatar gets its role, label and handler; signed out, spreading false adds
  // nothing to the avatar and the header keeps the press.
  return (
    <View style={styles.page}>
      <TouchableView feedback="opacity" onPress={isLogged ? undefined : () => router.navigate('/(auth)/sign-in')} style={styles.header}>
        <HeaderBackground />
        <TouchableView feedback="opacity" {...(isLogged && { role: 'button', 'aria-label': '更换头像', onPress: pickAvatar })}>
          <Avatar size={66} style={styles.avatar} />
        </TouchableView>
        <Text numberOfLines={1} style={styles.name}>
          {isLogged ? userName : '登录'}
        </Text>
      </TouchableView>
      <ScrollView bounces={false} overScrollMode="never">
        <PushSettingItem />
        <VersionItem />
        <SettingsItem leftImage={require('./img/ic_message.png')} title="消息中心" onPress={() => router.navigate('/MessageList')} />
        <SettingsItem leftImage={require('./img/ic_service_protocol.png')} title="用户协议" onPress={openAgreement} />
        <SettingsItem
          leftImage={require('./img/ic_privacy.png')}
          title="隐私及权限"
          onPress={() => router.navigate('/PrivacyAndPermissions')}
        />
        {isLogged && (
          <>
            <SettingsItem
              leftImage={require('./img/ic_delete_account.png')}
              title="注销账号"
              onPress={() => router.navigate('/DeleteAccount')}
            />
            <SettingsItem leftImage={require('./img/ic_sign_out.png')} title="退出登录" onPress={logout} />
          </>
        )}
      </ScrollView>
    </View>
  );
}

/**
 * The header takes its height from its width through the ratio of the background picture, so the
 * two keep the same shape. Its content is pushed to the bottom edge.
 */
const mineStyles = styleFactory(theme => ({
  page: { flex: 1, backgroundColor: theme.fill_body },
  header: {
    width: '100%',
    aspectRatio: headerBackgroundRatio,
    alignItems: 'center',
    justifyContent: 'flex-end',
    paddingBottom: theme.v_spacing_md,
  },
  avatar: { borderWidth: 2, borderColor: 'rgba(255,255,255,0.6)' },
  name: { marginTop: theme.v_spacing_sm, fontSize: theme.font_size_heading, lineHeight: 24, color: 'white' },
}));
