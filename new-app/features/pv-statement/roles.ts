/** What a metering point takes part as. Roles combine by OR. */
export const PrimitiveRole = { pv: 1, storage: 2, load: 4 } as const;

const { pv, storage, load } = PrimitiveRole;

const RoleMap = new Map([
  ['01', pv],
  ['02', storage],
  ['03', load],
  ['12', pv | storage],
  ['13', pv | load],
  ['23', storage | load],
  ['123', pv | storage | load],
]);

/** All roles among codes that are joined by ",". An unknown code is no role. */
export const parseRoles = (codes: string | null | undefined) => codes?.split(',').reduce((all, code) => all | (RoleMap.get(code) ?? 0), 0);

/** What stands at a station. These codes are neither those of the roles nor those of the statements. */
export const WellknownStationType = { pv: '01', storage: '02', pv_storage: '12' } as const;
