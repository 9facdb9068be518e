import { skipToken } from '@tanstack/react-query';
import dayjs from 'dayjs';
import { useState } from 'react';

import { Picker } from '~/core/form/Picker';
import { ListItem } from '~/core/kit/ListItem';
import { VirtualList } from '~/core/list/VirtualList';
import { AuthSelector } from '~/core/login/auth';
import { openDocument } from '~/core/media/openDocument';
import { usePagingListSWR } from '~/core/paging/usePagingSWR';
import { OrgRow } from '~/core/people/OrgRow';
import { OrgType } from '~/core/people/records';
import { useOrg } from '~/core/people/useOrg';
import { useOrgInfo } from '~/core/people/useOrgInfo';
import { MonthRow } from '~/core/period/MonthRow';
import { useAppSelector } from '~/core/store/hooks';

import { getPatrolReports } from './endpoints';

/** An organisation's monthly reports of its patrols, as documents. A customer sees only its own. */
export function PatrolOptimizeReport() {
  const user = useAppSelector(AuthSelector.user);
  const [ownOrg] = useOrgInfo(user?.subBuroNo);
  const isCustomer = ownOrg?.orgType === OrgType.consumer;
  const [org, pickOrg] = useOrg();
  const [month, setMonth] = useState(() => dayjs());
  const [list] = usePagingListSWR(getPatrolReports, ({ start, limit }) =>
    org ? { month: month.format('YYYY-MM'), subburo: org.orgNo, start, limit } : skipToken,
  );
  return (
    <>
      <OrgRow>
        <Picker
          disabled={isCustomer}
          value={isCustomer ? user?.subBuroName : org?.orgName}
          placeHolder="请选择"
          onPress={() => void pickOrg()}
        />
      </OrgRow>
      <MonthRow value={month} onValueChange={setMonth} style={gapBelow} />
      <VirtualList
        {...list}
        keyExtractor={({ uuid }, index) => uuid ?? String(index)}
        renderItem={({ item: { name, fileUrl } }) => (
          <ListItem title={name ?? ''} mutipleLine arrow divider onPress={() => void openDocument(fileUrl ?? '')} />
        )}
      />
    </>
  );
}

const gapBelow = { marginBottom: 8 };
