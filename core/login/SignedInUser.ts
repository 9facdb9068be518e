import { createContext } from 'react';

/** The number of whoever is signed in, for what keeps each user's data apart. */
export const SignedInUserNo = createContext<string | undefined>(undefined);
