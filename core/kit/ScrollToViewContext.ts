import { createContext } from 'react';
import type { View } from 'react-native';

/** Scrolls the page around to a view on it. */
export const ScrollToViewContext = createContext<((view: View) => void) | undefined>(undefined);
