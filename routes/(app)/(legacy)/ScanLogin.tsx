import { mapNavigation } from '~/core/store/mapNavigation';
import { ScanLogin } from '~/services/ScanLogin/ScanLogin';

export default mapNavigation(ScanLogin);
