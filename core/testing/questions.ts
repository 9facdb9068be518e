// For tests of what the app asks its user.
import { Alert } from '~/core/device/alert';
import { withdrawQuestions } from '~/core/device/confirm';

import { settle } from './draw';

const ask = jest.spyOn(Alert, 'alert');
beforeEach(() => void ask.mockReset());
// One that is left open would go on counting as a dialog.
afterEach(withdrawQuestions);

/** The questions since the last answer, without the times that they begin with. */
export const asked = () => ask.mock.calls.map(([, message]) => message?.replace(/^[\d: -]+/, ''));

/** Presses a button of the last question. */
export const answer = (text: string) =>
  settle(() => {
    const button = ask.mock.lastCall?.[2]?.find(offered => offered.text === text);
    ask.mockClear();
    button?.onPress?.();
  });
