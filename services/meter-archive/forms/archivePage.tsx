import { FormRows, type Row } from '~/core/fields/FormRows';
import { SafeInputScrollView } from '~/core/kit/SafeInputScrollView';

import type { Family } from './families';
import { FamilyMonitor } from './familyPieces';

/** The one page of an archive's form, as the tabs of its kind. */
export function archivePage<Values>(rows: readonly Row<Values>[], monitored: readonly Family[]) {
  const content = () => (
    <SafeInputScrollView>
      {monitored.map(family => (
        <FamilyMonitor key={family.node} family={family} />
      ))}
      <FormRows<Values> title="基本信息" rows={rows} />
    </SafeInputScrollView>
  );
  return [{ key: 'basics', content }];
}
