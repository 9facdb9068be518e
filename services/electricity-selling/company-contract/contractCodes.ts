import { CommonBooleanValue } from '../parts/CommonBooleanValue';

export const ContractType = { dgysd: '1', gsysd: '2', rgxfw: '3', zjsd: '4', sdsd: '5', ahsd: '6', shsd: '7' } as const;

/** Only "unlock" can be changed without a request; a contract without the flag is locked. */
export const ComContractLockType = {
  lock: CommonBooleanValue.true,
  unlock: CommonBooleanValue.false,
  [CommonBooleanValue.true]: 'lock',
  [CommonBooleanValue.false]: 'unlock',
} as const;

export const ComContractStatus = { fillup: '10', signed: '20', expiry: '30', confirm: '40', archive: '50' } as const;

export const ComContractStatusConfigMap: Readonly<Record<string, { name: string; color: string }>> = {
  [ComContractStatus.fillup]: { name: '填报', color: '#B3B3B3' },
  [ComContractStatus.signed]: { name: '已签约', color: '#51cd7b' },
  [ComContractStatus.expiry]: { name: '已逾期', color: '#EA6767' },
  [ComContractStatus.confirm]: { name: '待确认', color: '#B3B3B3' },
  [ComContractStatus.archive]: { name: '归档', color: '#51cd7b' },
};
