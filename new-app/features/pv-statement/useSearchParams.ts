import { mapValues } from 'es-toolkit';
import { useLocalSearchParams } from 'expo-router';

import { getFirstParamValue } from '~/core/navigation/params';

/** The route's parameters; of one that is repeated, the first value. */
export const useSearchParams = (): Partial<Record<string, string>> => mapValues(useLocalSearchParams(), getFirstParamValue);
