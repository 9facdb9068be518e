import { router, type Href } from 'expo-router';

import { Button, type ButtonProps } from '~/core/ui/Button';
import { ChevronRight } from '~/core/ui/icons';
import { SvgIcon } from '~/core/ui/SvgIcon';

export const ArrowLink = ({ href, children, ...props }: ButtonProps & { href: Href }) => (
  <Button variant="link" size="sm" className="gap-0.5 px-0" onPress={() => router.navigate(href)} {...props}>
    {children}
    <SvgIcon as={ChevronRight} className="size-4" />
  </Button>
);
