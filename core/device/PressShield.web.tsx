import type { MouseEvent } from 'react';

import type { PressShieldProps } from './PressShield';

const stop = (click: MouseEvent) => click.stopPropagation();

/** A cover would not do: a drag with the mouse ends in a click on what it began on. */
export const PressShield = ({ active, children }: PressShieldProps) => (
  <div style={{ display: 'contents' }} onClickCapture={active ? stop : undefined}>
    {children}
  </div>
);
