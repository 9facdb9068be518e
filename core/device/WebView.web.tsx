import { type Ref, useImperativeHandle, useRef, useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import type { WebView as SystemWebView, WebViewProps } from 'react-native-webview';

type Report<Name extends 'onNavigationStateChange' | 'onShouldStartLoadWithRequest' | 'onError'> = Parameters<
  NonNullable<WebViewProps[Name]>
>[0];

/** What a page may do in the phone's web view. Leading the whole app elsewhere is not among it. */
const SANDBOX = 'allow-scripts allow-same-origin allow-forms allow-modals allow-popups allow-downloads';

/** The phone's web view as a frame. Of a page from another host it knows neither title nor address. */
export function WebView({ ref, source, style, ...on }: WebViewProps & { ref?: Ref<Pick<SystemWebView, 'reload' | 'postMessage'>> }) {
  const frame = useRef<HTMLIFrameElement>(null);
  const [opened, setOpened] = useState(0);
  const [loading, setLoading] = useState(true);
  const uri = source && 'uri' in source ? source.uri : undefined;
  const html = source && 'html' in source ? source.html : undefined;

  useImperativeHandle(
    ref,
    () => ({
      reload() {
        setLoading(true);
        setOpened(count => count + 1);
      },
      postMessage: message => frame.current?.contentWindow?.postMessage(message, '*'),
    }),
    [],
  );

  function report(state: { url: string; title: string; loading: boolean }) {
    on.onNavigationStateChange?.(state as Report<'onNavigationStateChange'>);
  }

  async function loaded() {
    const page = readable(frame.current);
    const failed = !page && uri !== undefined && !(await answers(uri));
    setLoading(false);
    if (failed) return on.onError?.({ nativeEvent: { url: uri } } as Report<'onError'>);
    report({ url: page?.URL ?? uri ?? '', title: page?.title ?? '', loading: false });
    page?.addEventListener('click', event => {
      const link = (event.target as Element).closest('a');
      const request = { url: link?.href } as Report<'onShouldStartLoadWithRequest'>;
      if (link && on.onShouldStartLoadWithRequest?.(request) === false) event.preventDefault();
    });
  }

  return (
    <View style={[styles.page, style]}>
      <iframe
        key={opened}
        ref={frame}
        src={uri}
        srcDoc={html}
        sandbox={SANDBOX}
        onLoad={loaded}
        style={frameStyle}
        allow="autoplay; fullscreen"
      />
      {loading && on.startInLoadingState && <ActivityIndicator style={StyleSheet.absoluteFill} />}
    </View>
  );
}

/** A frame shows its own page, or nothing to us: another host's page, or the browser's page for a failed load. */
function readable(frame: HTMLIFrameElement | null) {
  try {
    return frame?.contentDocument ?? undefined;
  } catch {
    return undefined;
  }
}

const answers = (uri: string) =>
  fetch(uri, { mode: 'no-cors' }).then(
    () => true,
    () => false,
  );

const frameStyle = { flex: 1, width: '100%', border: 0 };
const styles = StyleSheet.create({ page: { flex: 1, overflow: 'hidden' } });
