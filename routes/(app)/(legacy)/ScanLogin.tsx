import { mapNavigation } from '~/core/store/mapNavigation';
import { ScanLogin } from '~/services/scan-login/ScanLogin';

export default mapNavigation(ScanLogin);
