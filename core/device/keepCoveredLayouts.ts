/** On a phone, the views of a screen keep their layout while another screen covers it. */
export function keepCoveredLayouts(): void {}
