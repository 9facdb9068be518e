import { WEB_BASE_URL } from '~/core/config/config';
import { WebView } from '~/core/device/WebView';
import { useNavigationParam } from '~/core/navigation/navigation';

export function WiringDiagramPage() {
  const id = useNavigationParam('id') ?? '';
  return <WebView source={{ uri: `${WEB_BASE_URL}/web/mGraph/index.html?id=${encodeURIComponent(id)}` }} />;
}
