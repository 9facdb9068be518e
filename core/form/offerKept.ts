import dayjs from 'dayjs';
import { unionWith, isEqual } from 'es-toolkit';
import { get } from 'react-hook-form';

import { ask, confirm } from '~/core/device/confirm';
import { Messager } from '~/core/kit/Messager';

import { LACKS_FILES } from './arrivals';
import { editsBetween, fits, type Edit } from './edits';
import type { FormInstance } from './FormInstance';
import { dropKept, findNewKept, readKept, waitingSaves, writeKept, type KeptEdits, type WaitingSave } from './keptEdits';

function textOf({ to }: Edit): string {
  if (Array.isArray(to)) return to.some(entry => typeof entry === 'object') ? `${to.length}项` : to.join(', ');
  return typeof to === 'object' && to ? String(get(to, 'name') ?? Object.values(to).at(-1) ?? '') : String(to ?? '');
}

function show(edits: readonly Edit[]) {
  const texts = edits.map(edit => [edit.label, textOf(edit)].filter(Boolean).join('：'));
  const message = ['该记录已进入其他环节，以下内容仅供查看：', ...texts].join('\n');
  return ask({ title: '上次未保存的内容', message }, [{ text: '知道了', answer: true }]);
}

/** Whoever closes the app over the question finds it again. */
const isDropped = ({ typedAt, mayBeSaved }: KeptEdits) =>
  confirm({
    title: '提示',
    message: `${dayjs(typedAt).format('MM-DD HH:mm')} 在此${mayBeSaved ? '提交的内容结果未知，可能已经保存' : '填写的内容尚未保存'}，是否继续填写？`,
    yes: '放弃',
    no: '继续填写',
    style: 'destructive',
  });

function layOver<Values extends object>(form: FormInstance<Values>, edits: readonly Edit[]) {
  form.batch(() => {
    for (const { at, to, joins } of edits) {
      const held: unknown = get(form.getState().values, at);
      form.change(at, joins && Array.isArray(held) && Array.isArray(to) ? unionWith(held, to, isEqual) : to);
    }
  });
}

/** The photos that a withdrawn save has waited for arrive in this form. */
function takeOverArrivals<Values extends object>(form: FormInstance<Values>, save: WaitingSave) {
  const { values } = save.getState();
  const arrivals = save.whenWhole().then(() => {
    const arrived = [...editsBetween(values, save.getState().values)].map(edit => ({ ...edit, joins: true }));
    layOver(form, arrived);
  });
  form.hold(arrivals, () => true);
}

interface Visit {
  place: string;
  /** The record has not been stored before. */
  isNew: boolean;
  step?: string;
  isLocked?: boolean;
  /** The screen has been left, or its user has gone: his answer is no longer asked for. */
  isOver: () => boolean;
}

/** Offers what an earlier visit has left. True when the user goes on with it. */
export async function offerKept<Values extends object>(form: FormInstance<Values>, { place, isNew, step, isLocked, isOver }: Visit) {
  const fitting = (all: readonly Edit[] = []) => all.filter(edit => fits(form.getState().values, edit));
  const found = isNew ? await findNewKept(place) : place;
  const kept = await readKept(found);
  if (!kept) return false;
  const edits = fitting(kept.edits);
  const isPast = kept.step !== step;
  if (isLocked && !isPast) return false;
  if (isPast) {
    if (edits.length > 0) await show(edits);
  } else if (edits.length > 0 || waitingSaves.has(found)) {
    const isGivenUp = await isDropped(kept);
    if (isOver()) return false;
    // Meanwhile a photo that was taken before may have joined them, or the save that was on its way have succeeded.
    const latest = await readKept(found);
    const save = waitingSaves.get(found);
    save?.withdraw();
    if (!isGivenUp) {
      // Some of its photos may have arrived since it was kept.
      layOver(form, fitting(save?.edits() ?? latest?.edits));
      if (save) takeOverArrivals(form, save);
      else if (latest?.lacksFiles) Messager.warn(LACKS_FILES);
      if (latest?.mayBeSaved) form.doubt();
      // By its new time the earlier visit knows that it isn't its own any more.
      if (latest) await writeKept(place, { ...latest, typedAt: Date.now(), isSubmitted: false });
      if (found !== place) await dropKept(found);
      return true;
    }
    save?.letGo();
  }
  if (isOver()) return false;
  await dropKept(found);
  return false;
}
