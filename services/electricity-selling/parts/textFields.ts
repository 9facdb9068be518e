import { text } from '~/core/workflow/fieldSchemas';

/** The shape of so many fields that are texts, if they are there at all. */
export const textFields = <const Name extends string>(...names: Name[]) =>
  Object.fromEntries(names.map(name => [name, text])) as Record<Name, typeof text>;
