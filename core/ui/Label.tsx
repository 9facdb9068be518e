import { styledText } from './styled';

/** Names a form control, which refers to it by `id`. */
export const Label = styledText('font-medium');
