import { styledView } from './styled';

/** Stands for content that still loads; sized by its classes. */
export const Skeleton = styledView('rounded-md bg-muted');

export default Skeleton;
