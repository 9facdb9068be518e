import { View, type ViewProps } from 'react-native';

import { cn } from './cn';

/** Stands for content that still loads; sized by its classes. */
export const Skeleton = ({ className, ...props }: ViewProps) => (
  <View aria-busy className={cn('rounded-md bg-muted', className)} {...props} />
);

export default Skeleton;
