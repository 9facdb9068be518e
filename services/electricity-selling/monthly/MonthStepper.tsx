import dayjs from 'dayjs';

import { Stepper, type StepperProps } from '~/core/period/Stepper';

/** Months between grey arrows, which lead no further than this month. */
export const MonthStepper = (props: Omit<StepperProps, 'unit'>) => (
  <Stepper unit="month" latest={dayjs()} color="#B3B3B3" disabledColor="#E6E6E6" {...props} />
);
