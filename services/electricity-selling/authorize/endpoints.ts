import { sellingSave } from '../sellingCall';

/** A certification goes out as its form holds it. */
export type Certification = Partial<Record<string, string | null>>;

export const saveAuthorizedUser = sellingSave<Certification>('SaveAuthorizedUser');
export const saveAuthorizedCompany = sellingSave<Certification>('SaveAuthorizedCompany');
