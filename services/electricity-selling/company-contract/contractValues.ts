import { z } from 'zod';

import { figure } from '~/core/workflow/fieldSchemas';

import { ContractType } from './contractCodes';
import type { Contract } from './endpoints';

// They go back as they came, so a number stays one.
const quantities = { contractEpower: figure, contractEpowerJf: figure, contractEpowerGf: figure, contractEpowerDg: figure };
const Terms = z.looseObject(quantities);
const Plan = z.array(z.looseObject({ xh: figure, month: figure, ...quantities }));

/** A contract as its form holds it: with the terms and the monthly plan read from their texts. */
export type ContractValues = Contract & { content1Obj?: z.infer<typeof Terms>; detail1Obj?: z.infer<typeof Plan> };

const emptyPlan = () => Array.from({ length: 12 }, (_, at) => ({ xh: String(at), month: `${at + 1}月` }));

/** Nothing for a contract whose texts can't be read: a form without them would save the contract empty. */
export function toContractValues(contract: Contract, contractType: string): ContractValues | undefined {
  const values: ContractValues = { ...contract, contractType };
  try {
    if (contract.content1) values.content1Obj = Terms.parse(JSON.parse(contract.content1));
    if (contract.detail1) values.detail1Obj = Plan.parse(JSON.parse(contract.detail1));
    else if (contractType === ContractType.zjsd) values.detail1Obj = emptyPlan();
    return values;
  } catch {
    return undefined;
  }
}

export const toContractBody = (values: ContractValues): Contract => ({
  ...values,
  ...(values.content1Obj && { content1: JSON.stringify(values.content1Obj) }),
  ...(values.detail1Obj && { detail1: JSON.stringify(values.detail1Obj) }),
});
