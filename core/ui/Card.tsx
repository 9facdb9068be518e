/*
 * Builds the parts of a card from fixed classes; the header pads all four sides, while content and
 * footer drop their top padding so that the space between sections does not double.
 */
import { styledText, styledView } from './styled';

export const Card = styledView('rounded-lg border border-border bg-card shadow-sm');
export const CardHeader = styledView('gap-1.5 p-6');
export const CardTitle = styledText('text-2xl font-semibold text-card-foreground');
export const CardDescription = styledText('text-sm text-muted-foreground');
export const CardContent = styledView('p-6 pt-0');
export const CardFooter = styledView('flex-row items-center p-6 pt-0');

export {
  Card as Root,
  CardHeader as Header,
  CardTitle as Title,
  CardDescription as Description,
  CardContent as Content,
  CardFooter as Footer,
};
