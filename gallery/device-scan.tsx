/*
 * Offers four rows that open the CommonScan screen with different handlers, and below them a log
 * of what those handlers met. Handlers built with watched log the scanned text, wait a second and
 * then pass the call on to the handler they wrap. signInQRCodeHandler goes in unwrapped, so it
 * leaves no entry here.
 */
import { useState } from 'react';
import { ScrollView } from 'react-native';

import { ListItem } from '~/core/kit/ListItem';
import { useNavigation } from '~/core/navigation/navigation';
import { webCodeHandler, type QRCodeHandler } from '~/core/scan/qrCodeHandler';
import { signInQRCodeHandler } from '~/services/scan-login/signInQRCodeHandler';

/** Opens the scan screen with handlers that take their time, and shows who was asked. */
export default function ScanPage() {
  const { navigate } = useNavigation();
  const [log, setLog] = useState<string[]>([]);
  // The updater form prepends to the current list, so a handler kept by another screen can still
  // add entries after this page has rendered again.
  const note = (text: string) => setLog(known => [text, ...known]);
  const watched =
    (name: string, handler: QRCodeHandler): QRCodeHandler =>
    async (context, code) => {
      note(`${name}：${code.data}`);
      await new Promise(done => setTimeout(done, 1000));
      // Returning the call lets the wrapped handler's result or rejection reach the caller, which
      // the 故障 handler relies on.
      return handler(context, code);
    };
  const meter = watched(
    '表计',
    webCodeHandler({
      path: '/web/dev.htm',
      prefixes: ['meter: ', 'dcu: '],
      needs: ['i', 't'],
      take({ values }, { navigation }) {
        note(`已识别 ${values.i}`);
        navigation.goBack();
        return true;
      },
    }),
  );
  const other = watched('其他', () => undefined);
  const broken = watched('故障', () => Promise.reject(new Error('broken')));

  return (
    <ScrollView>
      <ListItem title="扫码读表" arrow divider onPress={() => navigate('CommonScan', { handler: [other, meter], title: '扫码读表' })} />
      <ListItem title="扫码登录" arrow divider onPress={() => navigate('CommonScan', { handler: [signInQRCodeHandler, meter] })} />
      <ListItem title="不支持的二维码" arrow divider onPress={() => navigate('CommonScan', { handler: other })} />
      <ListItem title="处理失败" arrow divider onPress={() => navigate('CommonScan', { handler: [broken, meter] })} />
      {log.map((text, at) => (
        <ListItem key={at} title={text} divider />
      ))}
    </ScrollView>
  );
}
