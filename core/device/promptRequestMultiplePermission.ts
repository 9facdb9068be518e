import { ask, confirm } from './confirm';
import { checkPermission, requestPermissions, type PermissionName, type PermissionReason, type PermissionStatus } from './permissions';
import { visitAppSettings } from './visitAppSettings';

/** Each entry is needed; of an entry that is a list, one member will do. */
export type PermissionGroups = readonly (PermissionName | readonly PermissionName[])[];
export type PermissionStates = Partial<Record<PermissionName, PermissionStatus>>;

/** Users may grant no more than their rough location. */
export const ANY_LOCATION: PermissionGroups = [['ACCESS_COARSE_LOCATION', 'ACCESS_FINE_LOCATION']];

export const isPermissionsGranted = (groups: PermissionGroups, states: PermissionStates | undefined) =>
  groups.every(group => [group].flat().some(name => states?.[name] === 'granted'));

/** Asks the phone, never the user. */
export async function checkPermissions(groups: PermissionGroups): Promise<PermissionStates> {
  return Object.fromEntries(await Promise.all(groups.flat().map(async name => [name, await checkPermission(name)] as const)));
}

const explain = ({ title, message, buttonPositive }: PermissionReason) =>
  ask({ title, message, cancelable: true }, [{ text: buttonPositive, answer: true }]);

/** Tells the user what the missing permissions are for and asks for them; where the system no longer asks, it offers the settings. */
export async function promptRequestMultiplePermission(groups: PermissionGroups, reason: PermissionReason): Promise<PermissionStates> {
  const before = await checkPermissions(groups);
  if (isPermissionsGranted(groups, before) || !(await explain(reason))) return before;

  const names = groups.flat();
  const answers = await requestPermissions(names);
  const states: PermissionStates = Object.fromEntries(names.map(name => [name, answers[name] === 'granted' ? 'granted' : 'denied']));
  if (isPermissionsGranted(groups, states) || !Object.values(answers).includes('never_ask_again')) return states;

  if (!(await confirm({ title: reason.title, message: '权限被禁止，请在设置中打开', yes: '去设置' }))) return states;
  await visitAppSettings();
  return checkPermissions(groups);
}
