import { usePicker } from './pickerAnswer';

/** What the pickers of organisations and devices answer. */
export interface PickedNodes<Node> {
  type: 'Picked';
  /** In the order of picking. */
  nodes: Node[];
  /** The picker's tree: to be read before the picker has closed. */
  readonly state: unknown;
}

/** An organisation ("O"), a department ("D") or a user ("U"). */
export type OrganizationLetter = 'O' | 'D' | 'U';

export interface PickableOrganization {
  type: OrganizationLetter;
  orgNo?: string;
  orgName?: string;
  deptNo?: string;
  deptName?: string;
  userNo?: string;
  userName?: string;
}

interface PickNodesOptions {
  title?: string;
  multiple?: boolean;
}

export interface PickOrganizationOptions extends PickNodesOptions {
  /** The deepest kind that is shown. */
  availableType?: OrganizationLetter;
  pickable?: OrganizationLetter | OrganizationLetter[] | ((node: never) => boolean);
  /** Keys such as "U_1001", or records that name the kind and the number. */
  defaultPickedKeys?: (string | PickableOrganization)[];
}

export interface PickDeviceOptions extends PickNodesOptions {
  treeviewName?: string;
  /** Class names, or a test. */
  pickable?: string | string[] | ((node: never) => boolean);
  defaultPickedDeviceIds?: string[];
}

export const useOrganizationPicker = () => usePicker<PickedNodes<PickableOrganization>, PickOrganizationOptions>('PickOrganization');
export const useDevicePicker = () => usePicker<PickedNodes<object>, PickDeviceOptions>('PickDevice');
