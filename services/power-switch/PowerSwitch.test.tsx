import '~/core/testing/listSizes';
import { fireEvent, screen } from 'expo-router/testing-library';

import { Switch } from '~/core/kit/Switch';
import { answerWith } from '~/core/testing/answerWith';
import { calls, draw, settle } from '~/core/testing/draw';
import { openerOf, press, sentTo, toasts } from '~/core/testing/recordScreens';

import { PowerSwitch } from './PowerSwitch';

async function open(arrange?: () => void) {
  await draw({ index: openerOf('PowerSwitch'), PowerSwitch });
  arrange?.();
  await press('open');
  await settle();
}

const buttons = (name: string) => screen.queryAllByRole('button', { name });
const enter = (code: string) => settle(() => fireEvent.changeText(screen.getByPlaceholderText('请输入验证码'), code));
const pressTwice = (name: string) => settle(() => [1, 2].forEach(() => fireEvent.press(buttons(name)[0]!)), 700);

test('a hold goes out once, and shows even when its reply is useless', async () => {
  await open();
  const held = buttons('取消保电').length;
  answerWith('saveHoldPowerInfo', () => 'gateway');
  await pressTwice('保电');
  expect(sentTo('saveHoldPowerInfo')).toMatchObject([{ holdPower: true }]);
  expect(buttons('取消保电')).toHaveLength(held + 1);
});

test('a command needs a whole code, which can be asked for again after three minutes', async () => {
  await open();
  await press('批量断电');
  expect(buttons('确定')[0]).toBeDisabled();
  await pressTwice('获取验证码');
  expect(buttons('倒计时 180s')[0]).toBeDisabled();
  await enter('12345');
  await press('确定');
  expect(toasts).toEqual(['请输入正确的验证码']);

  for (let second = 0; second < 181; second++) await settle(undefined, 1000);
  await press('重新获取');
  await enter('123456');
  await pressTwice('确定');
  expect(sentTo('sendValidCode')).toHaveLength(2);
  expect(sentTo('sendMeterControl')).toMatchObject([{ gbBuro: '1100', meterId: '', type: 'CUTOFF', code: '123456' }]);
  expect(toasts.at(-1)).toBe('指令已下发，请稍后查看状态');
  expect(buttons('确定')).toEqual([]);
});

test('a command that was carried out shows in the list, though the answer is the refusal of its repeat', async () => {
  await open();
  const due = buttons('断电').length;
  await pressTwice('断电');
  await press('获取验证码');
  await enter('123456');
  answerWith('sendMeterControl', () => ({ status: 1, message: '验证码已失效' }));
  await pressTwice('确定');
  expect(toasts).toEqual(['验证码已失效']);
  expect(buttons('确定')).toHaveLength(1);
  expect(buttons('断电')).toHaveLength(due - 1);
});

test("one meter's command never becomes that of the whole park", async () => {
  await open(() => {
    const result = [
      { consName: '无表', amount: null, status: 2 },
      { meterId: 5, status: 2 },
    ];
    answerWith('queryMeterFeeControlInfo', () => ({ status: 0, result }));
    answerWith('getControlConfirmInfo', () => ({ status: 0, result: { meterId: '', type: 'CUTOFF' } }));
  });
  expect(buttons('断电')).toHaveLength(1);
  await pressTwice('断电');
  expect(sentTo('getControlConfirmInfo')).toEqual([{ gbBuro: '1100', meterId: 5, type: 'CUTOFF' }]);
  expect(buttons('获取验证码')).toEqual([]);
});

test('the switch for notices moves only when that has been saved', async () => {
  await open();
  const turnOff = () => settle(() => fireEvent(screen.getByLabelText('短信通知'), 'valueChange', false));
  calls.lost.push('saveGardenBlockInfo');
  await turnOff();
  expect(toasts).toEqual(['网络异常']);
  expect(screen.UNSAFE_getByType(Switch).props.value).toBe(true);
  calls.lost.length = 0;
  await turnOff();
  expect(screen.UNSAFE_getByType(Switch).props.value).toBe(false);
});
