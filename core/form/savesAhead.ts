import { leftSaves, recordOfForm, type LeftSave } from './keptEdits';
import { mergeEdits, type Groups } from './mergeEdits';
import { openForms } from './openForms';

/** Those of earlier visits to the record of this form which have gone out, the first one first. A screen goes a moment after it is left. */
export function savesAhead(form: object): LeftSave[] {
  const record = recordOfForm(form);
  const isAhead = (save: LeftSave) => save !== form && save.getState().sending && recordOfForm(save) === record;
  return record ? [...leftSaves.values(), ...openForms.keys()].filter(isAhead) : [];
}

/** The record as these will leave it: whoever opens it again finds what he has typed. */
export function withSavesAhead<Values extends object>(form: object, record: Values, together?: Groups) {
  const lay = (held: Values, save: LeftSave) =>
    mergeEdits(save.getState().initialValues as Values, save.since() as Partial<Values>[], held, together);
  return savesAhead(form).reduce(lay, record);
}
