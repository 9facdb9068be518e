export interface Preventable {
  readonly defaultPrevented: boolean;
  /** Keeps the control from doing what it does by itself. */
  preventDefault: () => void;
}

/** Lets the handlers of an event take over from the control that tells of it. */
export function assignPreventDefaultEvent<E extends object>(event: E): E & Preventable {
  let defaultPrevented = false;
  return Object.defineProperties(event as E & Preventable, {
    defaultPrevented: { get: () => defaultPrevented },
    preventDefault: { value: () => void (defaultPrevented = true) },
  });
}
