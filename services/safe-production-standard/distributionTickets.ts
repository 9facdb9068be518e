import { omit } from 'es-toolkit';
import { z } from 'zod';

import { call } from '~/core/api/call';
import { endpoint } from '~/core/api/endpoint';
import { plain, unlessRefused } from '~/core/api/takes';
import { saveAction, sendAction } from '~/core/form/FormActions';
import type { Loader } from '~/core/query/useRequest';
import { createRowEditor } from '~/core/ticket/createRowEditor';
import { defineTicket, type TicketParams } from '~/core/ticket/defineTicket';
import { detailOf } from '~/core/ticket/endpoints';
import { stepAt, textOf } from '~/core/ticket/model/names';
import type { TicketRecord } from '~/core/ticket/model/TicketKind';
import { requestOf } from '~/core/workflow/useRecord';

import { distributionFirst, firstKindPeriods } from './kinds/distributionFirst';
import { distributionSecond, secondKindPeriods } from './kinds/distributionSecond';

const mayActOn = endpoint({
  name: 'distribution-ticket-permission',
  via: 'olderMicro',
  path: 'apply-common-microservice-business/apply/common/checkUserAuth',
  send: (uuid: string) => ({ query: { uuid } }),
  take(reply) {
    unlessRefused()(reply);
    return Boolean(plain(z.object({ result: z.unknown().optional() }))(reply).result);
  },
});

/** The service must be told whether the user may act. The answer stays on the record as `isOpen`, which the form drops. */
const firstKindTicket: Loader<string, TicketRecord> = {
  name: 'distribution-first-kind-ticket',
  async load(uuid, options) {
    const isOpen = await call(mayActOn, uuid, options);
    return { ...(await call(detailOf(distributionFirst), { uuid, ...(isOpen && { flat: 1 }) }, options)), isOpen };
  },
};

const ofBoth = {
  question: null,
  keepsLastTab: true,
  opensOn: 'step0',
  reloads: true,
} as const;
const saveAndSend = [saveAction, sendAction];

/** `data` is its row of the list. */
export const FirstKindTask = defineTicket<TicketParams & { data?: TicketRecord }>(distributionFirst, {
  ...ofBoth,
  source: {
    request: ({ uuid }) => (uuid ? requestOf(firstKindTicket, uuid) : undefined),
    given: ({ data }) => data,
    showsGiven: true,
    mustBeFresh: true,
  },
  toValues: record => omit(record, ['isOpen']),
  mayAct: ({ record }) => record.isOpen === true,
  title: ({ record }) => textOf(record?.taskNo) || distributionFirst.kind,
  actions: ({ step }) => (stepAt(distributionFirst, step) ? saveAndSend : []),
}).Screen;

export const SecondKindTask = defineTicket(distributionSecond, {
  ...ofBoth,
  source: { request: ({ uuid }) => (uuid ? requestOf(detailOf(distributionSecond), { uuid }) : undefined), mustBeFresh: true },
  mayAct({ record, user }) {
    const handler = textOf(record.lcclrId).toUpperCase();
    return stepAt(distributionSecond, record.status) !== undefined && handler !== '' && handler === user?.userNo.toUpperCase();
  },
}).Screen;

export const FirstKindWorkPeriod = createRowEditor(distributionFirst, firstKindPeriods);
export const SecondKindWorkPeriod = createRowEditor(distributionSecond, secondKindPeriods);
