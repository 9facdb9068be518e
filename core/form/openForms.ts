import type { FormInstance } from './FormInstance';

/** The forms of the screens that are open. */
export const openForms = new Set<Pick<FormInstance, 'hasEdits' | 'letGo'>>();

export const isAnyFormEdited = () => [...openForms].some(form => form.hasEdits());
