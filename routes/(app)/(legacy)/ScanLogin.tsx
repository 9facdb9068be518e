/*
 * Serves the ScanLogin screen as a route, wrapped by withHandedParams.
 */
import { withHandedParams } from '~/core/navigation/withHandedParams';
import { ScanLogin } from '~/services/scan-login/ScanLogin';

export default withHandedParams(ScanLogin);
