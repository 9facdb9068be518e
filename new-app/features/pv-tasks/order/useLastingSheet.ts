import { useIsFocused, useNavigation } from 'expo-router';
import { useState } from 'react';

/** For a sheet with photos. A look at one covers the screen: the sheet steps aside, and comes back afterwards. */
export function useLastingSheet(defaultOpen = false) {
  const [isOpen, setIsOpen] = useState(defaultOpen);
  const screen = useNavigation();
  const isFocused = useIsFocused();
  const sheet = { open: isOpen && isFocused, onOpenChange: (open: boolean) => screen.isFocused() && setIsOpen(open) };
  return { sheet, isOpen, setIsOpen };
}
