import { dropWhile } from 'es-toolkit';
import { setTimeout as wait } from 'node:timers/promises';
import type { AccessibilityState } from 'react-native';

import type { Phone } from '../phone/phone';
import { type NativeView, textOf } from '../phone/views';
import { navigatorIn } from './navigator';
import type { Guide } from './tour';
import { patternOf } from './ways';

const CALM_LOOKS = 5;
const PATIENCE = 30_000;

const isText = ({ name }: NativeView) => name === 'RCTText' || name === 'RCTVirtualText';
const namesOf = (view: NativeView) => [view.props.accessibilityLabel, view.props.testID, isText(view) && textOf(view)];
/** Fields and the system's header hold theirs as a property. */
const wordsOf = (view: NativeView) => (isText(view) ? textOf(view) : String(view.props.text ?? view.props.title ?? ''));
/** Or a skeleton, which says that it is busy. */
const isSpinner = ({ name, props }: NativeView) =>
  name === 'AndroidProgressBar' ? props.animating !== false : (props.accessibilityState as AccessibilityState | undefined)?.busy;

/** Gives what `look` finds, as soon as it finds something. */
async function until<Found>(look: () => Found, patience: number, otherwise: string) {
  for (const began = performance.now(); performance.now() - began < patience; await wait(15)) {
    const found = look();
    if (found) return found;
  }
  throw new Error(otherwise);
}

/** Begins the tour on the screen that the phone shows. */
export async function phoneGuide(phone: Phone): Promise<Guide> {
  async function settled(move?: () => void) {
    move?.();
    // Counted in looks, not in time: the app shares this thread, and may have worked for long without drawing.
    let [calm, seen] = [0, phone.drawings()];
    const rests = () => {
      const isBusy = phone.drawings() !== seen || phone.isWaiting() || phone.shown().some(isSpinner);
      [calm, seen] = [isBusy ? 0 : calm + 1, phone.drawings()];
      return calm > CALM_LOOKS;
    };
    await until(rests, PATIENCE, 'never comes to rest');
  }

  await settled();
  const steering = navigatorIn(phone.views()[0]!.owner);
  return {
    open: (names, params) => settled(() => steering.open(names, params)),
    async take(step) {
      if (Array.isArray(step)) return settled(() => phone.write(...step));
      const pattern = patternOf(step);
      const fits = (view: NativeView) => namesOf(view).some(name => typeof name === 'string' && pattern.test(name));
      // What lies over the screen comes first.
      const overlaid = () =>
        dropWhile(phone.shown(), ({ props }) => props.accessibilityLabel !== '面板' && !props.accessibilityViewIsModal);
      const view = await until(() => overlaid().find(fits) ?? phone.shown().find(fits), PATIENCE / 2, `nothing says ${pattern}`);
      return settled(() => phone.press(view));
    },
    where: async () => steering.where(),
    texts: async () => phone.shown().map(wordsOf).filter(Boolean),
    leave: () => settled(steering.leave),
  };
}
