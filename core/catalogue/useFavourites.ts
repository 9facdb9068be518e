import { useState } from 'react';

import { useAsDialog } from '~/core/device/back';
import { useSceneChange } from '~/core/device/secondTap';
import { useFunc } from '~/core/tools/reactHooks';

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

export type FavouriteChange = 'add' | 'remove';

/** The user's own choice from a catalogue, and how it is changed. Its functions stay the same, so that only changed tiles are drawn. */
export function useFavourites({ saved, save, cap, onFull, movable = false }: Settings) {
  const [own, setOwn] = useState(movable ? saved : undefined);
  const [isEditing, setEditing] = useState(false);
  useSceneChange(isEditing);
  useAsDialog(isEditing);
  const keys = own ?? saved;
  // Another tile comes under the finger, or this one's minus.
  useSceneChange(keys.length);

  const stop = (list: readonly string[]) => {
    setEditing(false);
    setOwn(movable ? list : undefined);
  };

  return {
    keys,
    isEditing,
    move: setOwn,
    edit: useFunc(() => {
      setEditing(true);
      setOwn(keys);
    }),
    cancel: useFunc(() => stop(saved)),
    finish: useFunc(() => {
      save(keys);
      stop(keys);
    }),
    /** What a press on the tile's badge does; none while nothing can be changed. */
    changeOf(key: string): FavouriteChange | undefined {
      if (!isEditing) return undefined;
      if (keys.includes(key)) return 'remove';
      return keys.length < cap || onFull ? 'add' : undefined;
    },
    change: useFunc((key: string) => {
      if (keys.includes(key)) setOwn(keys.filter(other => other !== key));
      else if (keys.length < cap) setOwn([...keys, key]);
      else onFull?.();
    }),
  };
}
