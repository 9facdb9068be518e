import { demoTable } from './world/demoTable';

/** Where the back end itself fell short: calls that it doesn't know, and those that threw. Every flow ends by asking for them. */
export const lapses = demoTable(() => new Set<string>());

/** Notes one, and hands its text on. */
export function lapse(text: string): string {
  lapses().add(text);
  return text;
}
