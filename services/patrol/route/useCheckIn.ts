import { useEffect } from 'react';

import { call } from '~/core/api/call';
import { beginReadNDEF, endReadNDEF, onReadError, onReadSuccess } from '~/core/device/nfc';
import { LoginOverError, UnknownOutcomeError } from '~/core/errors/errors';
import { getPrettyErrorMessage } from '~/core/errors/errorWording';
import { useFormInstance } from '~/core/form/Form';
import { Messager } from '~/core/kit/Messager';
import { useNavigation } from '~/core/navigation/navigation';
import type { QRCodeHandler } from '~/core/scan/qrCodeHandler';
import { useFunc } from '~/core/tools/reactHooks';

import type { RouteColumns } from '../lines';
import { readPointCode, readPointTag } from './pointMarks';
import { reachPoint, type Arrival } from './reachPoint';

/** Each message about a reading takes the place of the one before. */
const READING = 'PatrolReading';
const WARNING_TIME = 2000;
const ERROR_TIME = 3000;

/** The three ways to a point of the route in the form around. Tags are heard of for as long as the caller is shown. */
export function useCheckIn(route: RouteColumns) {
  const form = useFormInstance();
  const { navigate } = useNavigation();

  const arrive = useFunc((arrival: Arrival) => {
    const outcome = reachPoint(form.getState().values, route, arrival);
    if ('refusal' in outcome) return void Messager.info(outcome.refusal, READING);
    const { index, progress, checkIn } = outcome;
    Messager.close(READING);
    if (progress) form.change('curXslxIndex', progress);
    // The patrol goes on without waiting, also in a cellar without a network.
    if (checkIn)
      call(route.checkIn, checkIn).catch(error => {
        if (error instanceof LoginOverError) return;
        const place = checkIn.sbmc ?? '';
        const isUnknown = error instanceof UnknownOutcomeError;
        Messager.error(isUnknown ? getPrettyErrorMessage(error, `${place}签到失败`) : `${place}签到失败，请重新扫码或扫描 NFC`, ERROR_TIME);
      });
    navigate(route.report, { name: `xslxlist[${index}]`, form, route });
  });

  useEffect(() => {
    const endings = [
      onReadSuccess(({ records }) => {
        const id = readPointTag(records);
        if (id === undefined) return void Messager.warn('不支持的 NFC 标签', READING, WARNING_TIME);
        arrive({ type: 'NFC', id });
        endReadNDEF();
      }),
      onReadError(({ message }) => void Messager.warn(message, READING, WARNING_TIME)),
      endReadNDEF,
    ];
    return () => endings.forEach(end => end());
  }, [arrive]);

  const handler: QRCodeHandler = ({ navigation }, { data }) => {
    // First, or the report would open above the scan screen.
    navigation.goBack();
    const code = readPointCode(data);
    if (code) arrive({ type: 'SCAN', id: code.id });
    return code !== undefined;
  };

  return {
    tap: useFunc((tapped: number) => arrive({ tapped })),
    scanCode: () => navigate('CommonScan', { handler }),
    readTag: () =>
      void beginReadNDEF().then(
        () => void Messager.info('请将手机靠近 NFC 标签', READING),
        ({ message }: Error) => void Messager.error(message, READING, ERROR_TIME),
      ),
  };
}
