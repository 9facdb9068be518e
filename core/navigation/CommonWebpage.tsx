import { router, Stack } from 'expo-router';
import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { WebView } from '~/core/device/WebView';
import { Empty } from '~/core/kit/Empty';

import { normalizeParams } from './params';
import { withHandedParams } from './withHandedParams';

interface WebPageProps {
  source: { uri: string };
  /** Wins over the page's own title. */
  title?: string;
  /** Opens links to other addresses in a web page screen of their own. */
  navigateOnNative?: boolean;
}

export const CommonWebpage = withHandedParams(WebPage);

/** One web page of ours: an agreement, a news article. */
export function WebPage({ source, title, navigateOnNative }: WebPageProps) {
  const [pageTitle, setPageTitle] = useState('');
  const [failed, setFailed] = useState(false);
  const page = useRef<WebView>(null);
  const shown = useRef<string>(undefined);

  function staysHere({ url }: { url: string }) {
    if (!navigateOnNative || !shown.current || url === shown.current || !/^https?:\/\//.test(url)) return true;
    router.push({ pathname: '/CommonWebpage', params: normalizeParams({ source: { uri: url } }) });
    return false;
  }

  return (
    <View style={styles.page}>
      <Stack.Screen options={{ title: title ?? pageTitle }} />
      <WebView
        ref={page}
        source={source}
        startInLoadingState
        allowsInlineMediaPlayback
        allowsFullscreenVideo
        automaticallyAdjustContentInsets
        bounces={false}
        onNavigationStateChange={({ url, title: reported, loading }) => {
          shown.current = url;
          if (!loading && reported) setPageTitle(reported);
        }}
        onShouldStartLoadWithRequest={staysHere}
        onError={() => setFailed(true)}
      />
      {failed && (
        <Empty
          overlay
          error="加载失败"
          onRetry={() => {
            setFailed(false);
            page.current?.reload();
          }}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: 'white' } });
