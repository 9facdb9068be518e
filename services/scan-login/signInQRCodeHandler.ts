import { handOver, StackActions } from '~/core/navigation/navigation';
import { webCodeHandler } from '~/core/scan/qrCodeHandler';

/** Takes the code that the web platform's sign-in page shows. */
export const signInQRCodeHandler = webCodeHandler({
  path: '/sso',
  take({ text }, { navigation }) {
    navigation.dispatch(StackActions.replace({ routeName: 'ScanLogin', params: handOver({ id: text }) }));
    return true;
  },
});
