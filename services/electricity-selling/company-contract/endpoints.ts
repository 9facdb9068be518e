import { z } from 'zod';

import { call } from '~/core/api/call';
import { endpoint } from '~/core/api/endpoint';
import { formBody } from '~/core/api/formBody';
import { fields } from '~/core/api/replyParts';
import { acknowledged, usableList } from '~/core/api/takes';
import { text } from '~/core/workflow/fieldSchemas';

import type { PageArgs } from '../parts/pagesOf';
import { sellingSave } from '../sellingCall';

const CONTRACTS = 'sem-microservice-business/sem/contract';

const Contract = z.looseObject({
  ...fields(text, 'uuid', 'contractNo', 'contractType', 'contractStatus', 'islock', 'contractCreateDate', 'contractSignDate', 'htfjUrl'),
  ...fields(text, 'recordUuid', 'companyNo', 'companyName', 'address'),
  // How it travels once it is signed: "visit" or "express", then with a number.
  ...fields(text, 'sendType', 'courierNo'),
  // JSON texts, of the terms and of the monthly plan.
  ...fields(text, 'content1', 'detail1'),
});
export type Contract = z.infer<typeof Contract>;

/** Without a record, the contracts of all records. */
export const listContracts = endpoint({
  name: 'sellingContracts',
  via: 'olderMicro',
  path: `${CONTRACTS}/queryContractBaseInfoList`,
  send: ({ start, limit, recordUuid }: PageArgs & { recordUuid?: string }) => ({
    body: formBody({ start, limit, recordUuid: recordUuid ?? null }),
  }),
  take: usableList(Contract),
});

/** For `findInList`: those of the same record. There is no other way to read one. */
export const contractsBeside =
  ({ recordUuid }: Pick<Contract, 'recordUuid'>) =>
  (range: PageArgs) =>
    call(listContracts, { recordUuid: recordUuid ?? undefined, ...range });

export const saveContract = endpoint<Contract, undefined>({
  name: 'saveSellingContract',
  via: 'olderMicro',
  path: `${CONTRACTS}/saveContractBaseInfo`,
  writes: true,
  take: acknowledged(),
});

export interface Signing extends Pick<Contract, 'uuid' | 'recordUuid' | 'sendType' | 'courierNo' | 'contractSignDate'> {
  /** False only keeps what is entered. */
  isSubmit?: boolean;
}

export const saveSigning = sellingSave<Signing>('SaveContractSignData');
