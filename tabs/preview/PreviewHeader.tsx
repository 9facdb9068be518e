/*
 * Draws the row that replaces the home's title: a scan button, a search field and, if there is a
 * download address, a button for its QR code. Every press goes through wrap from useSignInRequire,
 * so the handlers here name only their destination.
 */
import { Image, type ImageSourcePropType, View } from 'react-native';

import { APPLINK_URL } from '~/core/config/config';
import { SearchBar } from '~/core/kit/SearchBar';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { TouchableView } from '~/core/kit/TouchableView';
import { useNavigation } from '~/core/navigation/navigation';
import { useSignInRequire } from '~/core/people/useSignInRequire';

import { navigateToMainScan } from './navigateToMainScan';

/** In place of the home's title: scan, search, and the way to hand the app on. */
export function PreviewHeader() {
  const styles = useThemedStyles(headerStyles, []);
  const navigation = useNavigation();
  const { wrap } = useSignInRequire();

  const button = (label: string, picture: ImageSourcePropType, open: () => void) => (
    <TouchableView role="button" aria-label={label} feedback="opacity" onPress={wrap(open)} style={styles.button}>
      <Image source={picture} style={styles.picture} />
    </TouchableView>
  );
  // The search bar is disabled and serves as a picture of a field; the touchable around it opens
  // the real search screen. Without a download address the last place is null.
  return (
    <View style={styles.header}>
      {button('扫一扫', require('./img/ic_scan.png'), () => navigateToMainScan(navigation))}
      <TouchableView
        role="button"
        aria-label="搜索"
        feedback="opacity"
        onPress={wrap(() => navigation.navigate('Search'))}
        style={styles.search}
      >
        <SearchBar disabled noBorder showCancelButton={false} />
      </TouchableView>
      {APPLINK_URL ? button('下载 APP', require('./img/ic_qr_code.png'), () => navigation.navigate('AppDownloadShare')) : null}
    </View>
  );
}

/**
 * The search field gets the rest of the row: at 375 wide, 375 - 8 padding - 2 × 44 for the buttons
 * leaves 279.
 */
const headerStyles = styleFactory(() => ({
  header: { flexDirection: 'row', alignItems: 'center', width: '100%', paddingHorizontal: 4 },
  button: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  picture: { width: 24, height: 24 },
  search: { flex: 1 },
}));
