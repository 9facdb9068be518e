import { useState } from 'react';

import { useFunc } from '~/core/tools/reactHooks';

/**
 * The row whose chart is open, and how to open that of another, or of none. It belongs to what its user has `picked` above the rows, and so
 * outlasts the turn of the day.
 */
export function useChartedRow<Row>(rows: readonly Row[] | undefined, idOf: (row: Row) => unknown, picked: string) {
  const [pressed, setPressed] = useState<{ id: unknown; picked: string }>();
  const choose = useFunc((row?: Row) => setPressed(row && { id: idOf(row), picked }));
  const row = pressed?.picked === picked ? rows?.find(one => idOf(one) === pressed.id) : undefined;
  return [row, choose] as const;
}
