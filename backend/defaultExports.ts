import { readdirSync } from 'node:fs';
import { join } from 'node:path';

/** What the modules in a folder and below it export as their default, in the order of their paths. Those that have none are passed over. */
export function defaultExports<Exported>(folder: string): Exported[] {
  return readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter(file => /(^|[\\/])[\w-]+\.ts$/.test(file))
    .sort()
    .flatMap(file => (require(join(folder, file)) as { default?: Exported }).default ?? []);
}
