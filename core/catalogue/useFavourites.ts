import { useState } from 'react';

interface Settings {
  /** What the user chose before, in the order in which it shows. */
  saved: readonly string[];
  save: (keys: readonly string[]) => void;
  cap: number;
  /** Says that the list is full. Without it nothing can be added then. */
  onFull?: () => void;
  /** The tiles can be moved before editing starts too, so the screen has a list of its own from the beginning. */
  movable?: boolean;
}

/** The user's own choice from a catalogue, and how it is changed. */
export function useFavourites({ saved, save, cap, onFull, movable = false }: Settings) {
  const [own, setOwn] = useState(movable ? saved : undefined);
  const [isEditing, setEditing] = useState(false);
  const keys = own ?? saved;

  const stop = (list: readonly string[]) => {
    setEditing(false);
    setOwn(movable ? list : undefined);
  };

  return {
    keys,
    isEditing,
    move: setOwn,
    edit: () => {
      setEditing(true);
      setOwn(keys);
    },
    cancel: () => stop(saved),
    finish: () => {
      save(keys);
      stop(keys);
    },
    /** What a press on the tile's badge does; none while nothing can be changed. */
    changeOf: (key: string) => {
      if (!isEditing) return undefined;
      if (keys.includes(key)) return { adds: false, run: () => setOwn(keys.filter(other => other !== key)) };
      if (keys.length < cap) return { adds: true, run: () => setOwn([...keys, key]) };
      return onFull && { adds: true, run: onFull };
    },
  };
}
