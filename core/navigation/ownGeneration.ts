let generation: string | undefined;

/** Listeners for the navigator that holds the two generations. */
export const followGeneration = ({ route }: { route: { name: string } }) => ({ focus: () => void (generation = route.name) });

/**
 * Of two screens with one address the router takes the nearer, unless the other is an `index` file, which it counts
 * as the better match. The two lists of alarms are the only such pair.
 */
export const inOwnGeneration = (path: string) => (generation === '(legacy)' && /^\/?alarm$/.test(path) ? '/(app)/(legacy)/alarm' : path);
