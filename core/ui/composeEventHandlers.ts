interface Preventable {
  defaultPrevented?: boolean;
}

/** The caller's handler, then the control's own, unless the caller's prevented the default. */
export const composeEventHandlers =
  <Event extends Preventable | null | undefined>(theirs: ((event: Event) => void) | null | undefined, own: (event: Event) => void) =>
  (event: Event) => {
    theirs?.(event);
    if (!event?.defaultPrevented) own(event);
  };
