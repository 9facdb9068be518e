/*
 * Drives the registration screen as a user would and checks both the form's state and the requests
 * that leave it. `open` draws the screen and hands out its form, `enterCode` types a meter code
 * and leaves the field, and `save` fills in the rest and submits. The waiting times matter: they
 * decide whether a lookup has been answered before the next step.
 */
import { fireEvent, screen } from 'expo-router/testing-library';

import { equipment } from '~/backend/world/equipment';
import { Alert } from '~/core/device/alert';
import { deviceModule } from '~/core/equipment/legacy/deviceModule';
import { Form } from '~/core/form/Form';
import type { FormInstance } from '~/core/form/FormInstance';
import { dictCodeModule } from '~/core/pick/dictCodes';
import { answerWith } from '~/core/testing/answerWith';
import { calls, draw, settle } from '~/core/testing/draw';

import { FireAssetManage } from './FireAssetManage';
import { dcuCodeOf, isMeterCode } from './meterCode';
import { fireAssetManageModule } from './slice';

// Codes of 12 and 14 characters pass, in small letters too; 11 and 13 don't, nor does 10 or 00 in
// the fifth and sixth places. For a refused code the `&&` stops at `false`, so `dcuCodeOf` is not
// called.
test.each([
  ['AB2312123456', '0000123C3456'],
  ['ab240512345678', '000012455678'],
  ['AB2310123456', false],
  ['AB2300123456', false],
  ['AB231212345', false],
  ['AB23121234567', false],
])('the meter code %s gives %s', (code, dcuCode) => expect(isMeterCode(code) && dcuCodeOf(code)).toBe(dcuCode));

async function open() {
  await draw({ index: FireAssetManage }, { modules: [fireAssetManageModule, deviceModule, dictCodeModule] });
  const form: FormInstance = screen.UNSAFE_getByType(Form).props.form;
  return form;
}

/**
 * `time` is waited out after the blur; a test keeps it short to act before the answer, or long to
 * see a late one arrive.
 */
async function enterCode(code: string, time?: number) {
  await settle(() => fireEvent.changeText(screen.getByLabelText('表计编码'), code), 0);
  await settle(() => fireEvent(screen.getByLabelText('表计编码'), 'blur'), time);
}

/**
 * Gives the message of the error with which the submission was rejected. The `catch` is attached
 * at once, so that a rejection during the wait is already handled.
 */
async function save(form: FormInstance, orgNo = '110001') {
  let outcome: Promise<unknown> | undefined;
  await settle(() => {
    form.change('orgNode', { orgNo, orgName: '用户' });
    form.change('devName', '照明箱');
    outcome = form.submit()?.catch((error: Error) => error.message);
  }, 500);
  return outcome;
}

test('a type without a DCU hides its code but sends it; a second registration is refused', async () => {
  const form = await open();
  await enterCode('KX2312123456');
  expect(screen.queryByLabelText('DCU 编码')).toBeNull();
  // This organisation has no station, so saving ends before anything is created. The same form is
  // then saved with the default one.
  expect(await save(form, '1')).toBe('该用户没有配电房');
  expect(calls.sent.join()).not.toContain('CreateEleFireAsset');

  await save(form);
  // A sent line has one word and a space before its JSON body, which are cut off here.
  const body = calls.sent.find(line => line.includes('CreateEleFireAsset'))!.replace(/^\S+ /, '');
  expect(JSON.parse(body)).toMatchObject({ orgNo: '110001', meterType: 'KRV3300X', dcuId: '0000123C3456', factoryStationId: 11000101 });
  expect([...equipment().values()].at(-1)).toMatchObject({ name: '照明箱', fire: { meterId: 'KX2312123456' } });

  const again = await open();
  await enterCode('KX2312123456');
  expect(await save(again)).toBe('该表计编码已登记');
});

test('a DCU code of the user’s own stands until the meter code changes, also in a form that is taken up again', async () => {
  await open();
  await enterCode('KA2312123456');
  await settle(() => fireEvent.changeText(screen.getByLabelText('DCU 编码'), '000000000001'), 3000);
  await enterCode('KA2312123456');

  // Presses 继续填写 in any alert that offers it, so the form opened next takes up the earlier values.
  // It has to stand before that `open`.
  jest
    .spyOn(Alert, 'alert')
    .mockImplementation((_title, _message, buttons) => buttons?.find(({ text }) => text === '继续填写')?.onPress?.());
  const form = await open();
  // The same code again must not bring back the derived DCU code; only the changed last digit
  // below does, giving '0000123C3457'.
  await enterCode('KA2312123456');
  expect(form.getState().values.dcuId).toBe('000000000001');
  await enterCode('KA2312123457');
  expect(form.getState().values.dcuId).toBe('0000123C3457');
});

test('what hangs on a meter code is saved with it, though 保存 is pressed while the user still types', async () => {
  const form = await open();
  await enterCode('KA2312123456');
  // No blur follows, so the form still holds what belongs to the KA code. `save` has to catch up
  // first, or the type sent would be the old one.
  await settle(() => fireEvent.changeText(screen.getByLabelText('表计编码'), 'KX2312123457'));
  await save(form);
  const body = calls.sent.find(line => line.includes('CreateEleFireAsset'))!.replace(/^\S+ /, '');
  expect(JSON.parse(body)).toMatchObject({ meterId: 'KX2312123457', meterType: 'KRV3300X', dcuId: '0000123C3457' });

  const again = await open();
  await enterCode('KA2312123456');
  // The empty answer takes 200 and the code is entered with a wait of 0, so saving starts while
  // the KA type still stands. The error then comes from `save` itself, not from the form's checks.
  answerWith('ZZ23', () => ({}), 200);
  await enterCode('ZZ2312123456', 0);
  expect(await save(again)).toBe('表计类型必填');
});

test('a code of no known type empties the type, which must then be chosen', async () => {
  const form = await open();
  await enterCode('KA2312123456');
  // Shows that a type was there, so that its absence later is the second code's doing.
  expect(screen.getByText(/^KRV3200/)).toBeTruthy();
  await enterCode('ZZ2312123456');
  await save(form);
  expect(form.getState().errors).toEqual({ metermodelNode: expect.objectContaining({ message: '表计类型必填' }) });
});

test.each([
  ['', '表计编码必填'],
  ['KA2310123456', '表计编码不正确'],
])('the code "%s" is neither looked up nor saved: %s', async (code, message) => {
  const form = await open();
  await enterCode(code);
  await save(form);
  expect(form.getState().errors.meterId?.message).toBe(message);
  expect(calls.sent.join()).not.toMatch(/queryMeterInfo|CreateEleFireAsset/);
});

test('a late lookup yields to a newer code, and to a type that was chosen meanwhile', async () => {
  const form = await open();
  answerWith('KA23', () => ({ metermodel: '迟到', metermodelId: 'late' }), 3000);
  await enterCode('KA2312123456');
  // 4000 outlasts the 3000 of the first lookup, so its answer has come by the time of the check
  // and must have been ignored.
  await enterCode('ZZ2312123456', 4000);
  expect(form.getState().values.metermodelNode).toBeUndefined();

  await enterCode('KA2312123456');
  // The type is chosen while the lookup is still under way, and must outlive its answer.
  await settle(() => form.change('metermodelNode', { value: 'KRV3100' }), 4000);
  expect(form.getState().values.metermodelNode).toEqual({ value: 'KRV3100' });
});
