import { createContext, use, useEffect, useImperativeHandle, useLayoutEffect, useMemo, useRef, type ReactNode, type Ref } from 'react';

import { useFormInstance } from '~/core/form/Form';
import { useAppStore } from '~/core/store/hooks';

import type { FaceRoot } from '../faceRoot';
import { getClearEntity, type ValueMap } from '../vocabulary';
import { ModelEntityState } from './ModelEntityState';

const ModelEntityContext = createContext<{ entityState: ModelEntityState; editable: boolean } | undefined>(undefined);

export function useModelEntityContext() {
  const context = use(ModelEntityContext);
  if (!context) throw new Error('try to use ModelEntityContext but not under ModelEntityProvider');
  return context;
}

export interface ModelEntityProps {
  view: FaceRoot;
  editable: boolean;
  /** Newer ones keep what has been edited. */
  values: ValueMap | undefined;
  /** With another one the form starts anew. A new entity that is typed on while it is made goes on as an edit of it. */
  mode?: 'read' | 'edit';
  /** For buttons outside the form. */
  ref?: Ref<ModelEntityState>;
}

/** Fills the form around, and gives the fields below what they need of it. */
export function ModelEntityProvider({ view, editable, values, mode, ref, children }: ModelEntityProps & { children: ReactNode }) {
  const form = useFormInstance();
  const store = useAppStore();
  const entityState = useMemo(() => new ModelEntityState(view, form, store), [view, form, store]);
  useEffect(() => () => entityState.release(), [entityState]);
  useImperativeHandle(ref, () => entityState, [entityState]);

  const started = useRef<{ mode?: string }>(undefined);
  useLayoutEffect(() => {
    // A saved entity shows with the field states of its last edit; the next edit works them out anew.
    const given = values && editable ? getClearEntity(values) : values;
    if (!started.current || started.current.mode !== mode) entityState.start(given);
    else if (given) entityState.load(given);
    started.current = { mode };
  }, [entityState, values, mode, editable]);

  const context = useMemo(() => ({ entityState, editable }), [entityState, editable]);
  return <ModelEntityContext value={context}>{children}</ModelEntityContext>;
}
