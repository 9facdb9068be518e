import { webCodeHandler } from '~/core/scan/qrCodeHandler';

/** Takes the codes on modelled devices, and opens the device's record above the scan screen. */
export const modelQRCodeHandler = webCodeHandler({
  path: '/web/dev.html',
  take({ values: { i, cln } }, { navigation }) {
    const entityId = Number.parseInt(i ?? '', 10);
    if (cln && Number.isFinite(entityId)) navigation.navigate('ModelEntityTopTab', { entityId, className: cln });
    return true;
  },
});
