// Each kind of request numbers its states (`shStatus`) and the steps that a save performs (`saveType`) in its own way.

/** Of delays and of transfers. */
export const RecordRequestStatus = { fillup: '10', confirm: '20', audit: '30', archive: '40' } as const;
export const RecordRequestSubmitType = { save: '10', send: '20', confirm: '30', audit: '40' } as const;

export const ComContractModifyStatus = { fillup: '10', audit: '20', archive: '30' } as const;
export const ComContractModifySubmitType = { send: '10', audit: '20' } as const;

export const ComQuoteStatus = { fillup: '10', audit: '20', archive: '30' } as const;
export const ComQuoteSubmitType = { send: '20', audit: '30' } as const;
