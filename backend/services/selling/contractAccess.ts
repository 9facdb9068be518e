import { refuse, type Call } from '../../answer';
import type { User } from '../../world/organisations';
import type { Contract } from '../../world/selling/Filing';
import { filing, recordsOf } from '../../world/selling/filingTable';

export function contractsOf(user: User) {
  const seen = new Set(recordsOf(user));
  return filing().contracts.filter(({ record }) => seen.has(record));
}

export const contractFor = (user: User, uuid: string) =>
  contractsOf(user).find(contract => contract.uuid === uuid) ?? refuse('合同不存在，请先编制合同');

export const DOCUMENTS = '/web/selling/contracts';

/** A viewer brings no login, so the address holds the contract's id, which nobody can guess. */
export const documentOf = ({ uuid }: Contract, { c }: Call) => new URL(`${DOCUMENTS}/${uuid}/contract.pdf`, c.req.url).href;
