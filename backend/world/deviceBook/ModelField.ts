import type { Equipment } from '../equipment';

export type Values = Record<string, unknown>;

export interface Choice {
  value: string;
  name: string;
}

/** The app is told its type, event and attributes; the rest is what the service does when the app runs it. */
export interface ModelAction {
  type: string;
  event: 'init' | 'onchange' | 'onselect';
  attributes?: { source?: string; targetComponent?: string; isReset?: 'true' };
  /** Always, unless given. */
  holds?: (values: Values) => boolean;
  value?: (eventValue: unknown, values: Values) => unknown;
  choices?: (filterValue: unknown) => Choice[];
}

export interface Rule {
  required?: true;
  minrange?: number;
  maxrange?: number;
  minlength?: number;
  maxlength?: number;
}

export interface ModelField {
  name: string;
  label?: string;
  /** A text unless given. */
  kind?: 'combo' | 'date' | 'dateTime' | 'number' | 'textArea' | 'blank';
  unit?: string;
  hidden?: true;
  readonly?: true;
  rule?: Rule;
  /** No two devices in one place have the same. Only the service can tell. */
  unique?: true;
  actions?: ModelAction[];
  /** Its codes with their captions, as the other values stand. */
  choices?: (values: Values) => Choice[];
  /** Of a new device. */
  initial?: unknown;
  /** Of a demo device; the fields before it have theirs. */
  demo?: (device: Equipment, values: Values) => unknown;
}

export interface Panel {
  name: string;
  fields: ModelField[];
}
