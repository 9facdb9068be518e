import { z } from 'zod';

/** Services send a figure as a number or as a text; anything else counts as missing. */
export const Shown = z.union([z.number(), z.string()]).nullish().catch(undefined);
export type Shown = z.infer<typeof Shown>;

/** The shape of so many fields that are shown as they come, or read as figures. */
export const shownFields = <const Name extends string>(...names: Name[]) =>
  Object.fromEntries(names.map(name => [name, Shown])) as Record<Name, typeof Shown>;
