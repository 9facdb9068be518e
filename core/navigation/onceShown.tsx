import { useIsFocused } from 'expo-router/react-navigation';
import { useState, type ComponentType } from 'react';

/** An area's home lies beneath every screen that a tile opens. There it draws and asks nothing, until the user goes back to it. */
export const onceShown = (Screen: ComponentType) =>
  function OnceShown() {
    const isFocused = useIsFocused();
    const [wasShown, setWasShown] = useState(isFocused);
    if (isFocused && !wasShown) setWasShown(true);
    return wasShown ? <Screen /> : null;
  };
