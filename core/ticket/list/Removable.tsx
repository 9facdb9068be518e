import { useState, type ReactNode } from 'react';

import { call } from '~/core/api/call';
import type { Endpoint } from '~/core/api/endpoint';
import { confirm } from '~/core/device/confirm';
import { notifyError } from '~/core/kit/errorNotice';
import { SwipeRow } from '~/core/kit/SwipeRow';
import { useTheme } from '~/core/kit/ThemeProvider';
import { useUntilLeft } from '~/core/navigation/useUntilLeft';
import { afterWrite } from '~/core/state/afterWrite';
import { useOneAtATime } from '~/core/state/useOneAtATime';

import { nameOf } from '../model/names';
import type { TicketKind, TicketRecord } from '../model/TicketKind';

export interface Removal {
  request: Endpoint<TicketRecord, unknown>;
  allowed: (record: TicketRecord) => boolean;
  question: (record: TicketRecord) => string;
}

interface RemovableProps extends Removal {
  kind: TicketKind;
  record: TicketRecord;
  index: number;
  onRemoved: () => void;
  /** The card, without its margins. */
  children: ReactNode;
}

/** Stands around a ticket's card, and deletes the ticket by a swipe. */
export function Removable({ kind, record, index, request, allowed, question, onRemoved, children }: RemovableProps) {
  const theme = useTheme();
  // By its id: the list may hand this row to another ticket meanwhile.
  const [leaving, setLeaving] = useState<TicketRecord['uuid']>();
  const untilLeft = useUntilLeft();
  const [remove] = useOneAtATime(async () => {
    if (!(await confirm({ title: '提醒', message: question(record), yes: '确定', style: 'destructive' }))) return;
    setLeaving(record.uuid);
    const removal = untilLeft(afterWrite(call(request, record), onRemoved), `${nameOf(kind, record)} 删除失败`);
    await removal.catch(error => notifyError(error, { otherwise: '删除失败' }));
    setLeaving(undefined);
  });
  return (
    <SwipeRow
      id={record.uuid ?? index}
      radius={theme.radius_lg}
      deleteDisabled={!allowed(record)}
      isDeleting={Boolean(leaving) && leaving === record.uuid}
      onDelete={() => void remove()}
      style={{ marginHorizontal: theme.h_spacing_sm, marginBottom: theme.v_spacing_sm, marginTop: index === 0 ? theme.v_spacing_sm : 0 }}
    >
      {children}
    </SwipeRow>
  );
}
