import { createContext, type RefObject } from 'react';
import type { ScrollView } from 'react-native';

/** The scrolling element of the container around a chart. */
export const GHScrollContext = createContext<RefObject<ScrollView | null> | null>(null);

// A browser lets the page scroll under a finger on a chart by itself.
export const usePanSimultaneousGesture = () => undefined;
export const useScrollGesture = usePanSimultaneousGesture;
