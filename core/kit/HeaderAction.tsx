import { Button, type ButtonProps } from './Button';

/** A button on the coloured ground of a legacy header. */
export const HeaderAction = (props: ButtonProps) => (
  <Button type="clear" size="small" color="white" disabledColor="rgba(255, 255, 255, 0.5)" {...props} />
);
