/*
 * Shows a web page chosen by the `id` param of the screen. A missing param becomes an empty id,
 * and the encoding keeps characters such as `&` from cutting the query short.
 */
import { WEB_BASE_URL } from '~/core/config/config';
import { WebView } from '~/core/device/WebView';
import { useScreenOrientationLock } from '~/core/kit/orientationLockManager';
import { useNavigationParam } from '~/core/navigation/navigation';

/** One diagram, as the web platform draws it. */
export function WiringDiagramScreen() {
  const id = useNavigationParam('id') ?? '';
  useScreenOrientationLock('ALL');
  return <WebView startInLoadingState source={{ uri: `${WEB_BASE_URL}/web/mGraph/index.html?id=${encodeURIComponent(id)}` }} />;
}
