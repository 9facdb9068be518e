import { useState } from 'react';

import { FormRows } from '~/core/fields/FormRows';
import { useFormInstance } from '~/core/form/Form';
import { valueAt } from '~/core/form/valueAt';
import { Empty } from '~/core/kit/Empty';
import { SafeInputScrollView } from '~/core/kit/SafeInputScrollView';
import { useRequest } from '~/core/query/useRequest';

import { getTourItems } from '../endpoints';
import type { CheckItem, ErrorDevice } from '../records';
import { markKeyOf } from '../task/patrolValues';
import { AbnormalDialog, abnormalRows } from './AbnormalDialog';
import { StateTile, TileGrid } from './StateTile';
import { summaryRows } from './summary';
import { checkItemStates } from './tileStates';

const findingRows = abnormalRows('description', 'danger', 'suggestion', 'errorpicurls');

const nameOf = (item: CheckItem) => `errorDevMap.${markKeyOf(item)}`;

/** The catalogue of what a DN patrol checks, with the items that it has found abnormal. */
export function CheckList() {
  const form = useFormInstance();
  const { data: groups, error, isValidating, mutate } = useRequest(getTourItems);
  const [edited, setEdited] = useState<string>();

  const describe = (item: CheckItem) => {
    const name = nameOf(item);
    form.change(name, { ...item, ...valueAt<ErrorDevice>(form, name) });
    setEdited(name);
  };

  return (
    <SafeInputScrollView>
      {!groups && <Empty loading={isValidating} error={error} onRetry={() => void mutate()} />}
      {groups?.map(({ name, children }, at) => (
        <TileGrid key={at} title={name ?? undefined}>
          {children?.map(item => (
            <StateTile
              key={item.code}
              title={item.name ?? ''}
              name={`${nameOf(item)}.isBroken`}
              states={checkItemStates}
              onTurn={wasBroken => wasBroken || describe(item)}
            />
          ))}
        </TileGrid>
      ))}
      <FormRows title="总结" rows={summaryRows} />
      {edited && <AbnormalDialog at={edited} rows={findingRows} onClose={() => setEdited(undefined)} />}
    </SafeInputScrollView>
  );
}
