/*
 * Draws a QR code of the download address and, where WeChat is available, a button that shares the
 * same address there. The code and the shared link use one constant, so they cannot differ.
 */
import { useWindowDimensions, View } from 'react-native';
import QRCode from 'react-native-qrcode-svg';

import { APP_DISPLAY_NAME, APPLINK_URL, WECHAT_AVAILABLE } from '~/core/config/config';
import { shareToWeChat } from '~/core/device/weChat';
import { Button } from '~/core/kit/Button';
import { Messager } from '~/core/kit/Messager';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { noop } from '~/core/tools/basics';

/**
 * A share that is rejected ends in noop, so the user sees a message only after success.
 */
const share = () =>
  shareToWeChat({ title: `下载 ${APP_DISPLAY_NAME}`, description: '扫码下载', link: APPLINK_URL }).then(
    () => Messager.success('share success'),
    noop,
  );

/** The address of the app's download page, for others to scan. */
export function AppDownloadShare() {
  const styles = useThemedStyles(shareStyles, []);
  // The shorter side sets the size, so the code fits in both orientations: 390 wide gives 229 and
  // is capped to 180, while 272 wide gives 160.
  const { width, height } = useWindowDimensions();
  return (
    <View style={styles.page}>
      <QRCode value={APPLINK_URL} size={Math.min(Math.min(width, height) / 1.7, 180)} />
      {WECHAT_AVAILABLE && <Button title="分享到微信" onPress={share} style={styles.button} />}
    </View>
  );
}

const shareStyles = styleFactory(theme => ({
  page: { flex: 1, alignItems: 'center', gap: 32, paddingTop: 64, backgroundColor: theme.fill_base },
  button: { minWidth: 180 },
}));
