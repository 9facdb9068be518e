import { panelsOf, type FaceRoot } from '../faceRoot';
import { actionKinds } from '../form/actionKinds';
import { getDisplayFiledName } from '../vocabulary';

/** Their lists hold only what belongs to another field's value. */
const filters: unknown[] = ['SelectFilterCodeAction', 'SelectFilterSqlAction'];

/** What a change in a form of this view chooses beside the field itself: its caption, and what its actions make of other fields. */
export function choicesOf(view: FaceRoot | undefined) {
  const components = view ? panelsOf(view).flatMap(panel => panel.components ?? []) : [];
  return components.flatMap(({ name, actions }) => {
    // Those that run at the start only lock, show or hide.
    const leading = (actions ?? []).filter(({ type }) => actionKinds.has(type) && !actionKinds.get(type)?.runsAtInit);
    const choices = leading.flatMap(({ type, attributes }) => {
      const target = attributes?.targetComponent || name;
      return [[name, target], ...(filters.includes(type) ? [[target, attributes?.source || name]] : [])];
    });
    return [[name, getDisplayFiledName(name)], ...choices];
  });
}
