import type { LegacyNavigation } from '~/core/navigation/navigation';
import { meterReadQRCodeHandler } from '~/services/meter-archive/labelHandlers';
import { modelQRCodeHandler } from '~/services/model/modelQRCodeHandler';
import { signInQRCodeHandler } from '~/services/scan-login/signInQRCodeHandler';

/** Scans whatever the app knows a use for. */
export const navigateToMainScan = (navigation: LegacyNavigation) =>
  navigation.navigate('CommonScan', { handler: [signInQRCodeHandler, meterReadQRCodeHandler, modelQRCodeHandler] });
