type Modules = ((key: string) => unknown) & { keys(): string[] };

/** The table from which the router builds its tree: every route file by its path. */
export const routeTable = (layouts: Modules, screens: Modules) =>
  Object.assign((key: string) => (key.endsWith('/_layout.tsx') ? layouts : screens)(key), {
    keys: () => [...layouts.keys(), ...screens.keys()].sort(),
    resolve(): never {
      throw new Error('The route table does not implement resolve');
    },
    id: 'routes',
  });
