import { useCallback } from 'react';

import type { AnalysisObject } from '~/core/energy/ModelTreePicker';
import { useAppDispatch } from '~/core/store/hooks';

import { setActiveArchitectureFactory } from '../state/factory';
import { setActiveArchitectureBuild, setActiveArchitectureDepartment, setActiveArchitectureSystem } from '../state/tree';

/** A unit, wherever it is picked, becomes the active unit and the choice of all three trees. Any other node changes nothing here. */
export function useUnifyArchitectureFactory() {
  const dispatch = useAppDispatch();
  return useCallback(
    ({ id, name, className }: AnalysisObject) => {
      if (className !== 'SpaceFactory') return;
      const leaf = { id, name, classname: className, childrensize: 0 };
      dispatch(setActiveArchitectureFactory(id));
      dispatch(setActiveArchitectureBuild({ id, name, className }));
      dispatch(setActiveArchitectureDepartment(leaf));
      dispatch(setActiveArchitectureSystem(leaf));
    },
    [dispatch],
  );
}

/** Units and the nodes of the served trees spell their class another way. */
export const asObject = ({ id, name, classname }: { id: string; name: string; classname: string }): AnalysisObject => ({
  id,
  name,
  className: classname,
});
