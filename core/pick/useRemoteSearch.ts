import { useEffect, useRef, useState } from 'react';

import { useSagaTask } from '~/core/store/tasks';
import { useFunc } from '~/core/tools/reactHooks';

/** The debounce, in milliseconds. */
const TYPING_PAUSE = 700;

/** Shows what the server found, and may then go on, such as to load the way to it. */
export type RemoteSearch<Hit> = (text: string, show: (hits: readonly Hit[]) => void) => Generator<unknown, void>;

/**
 * Asks the server once the user pauses, or at once for a submitted text. Each search ends the one before;
 * without a text it ends, too, and its hits go. Gives the search, the hits, whether there may be more,
 * and the text whose search failed.
 */
export function useRemoteSearch<Hit>(find: RemoteSearch<Hit>, typingPause = TYPING_PAUSE) {
  const task = useSagaTask();
  const [hits, setHits] = useState<readonly Hit[]>([]);
  const [isSearching, setSearching] = useState(false);
  const [failed, setFailed] = useState<string>();
  const pause = useRef<ReturnType<typeof setTimeout>>(undefined);
  const turn = useRef(0);
  useEffect(() => () => clearTimeout(pause.current), []);

  const search = useFunc((text?: string, submitted = false) => {
    clearTimeout(pause.current);
    setSearching(!!text);
    setFailed(undefined);
    if (!text) {
      turn.current += 1;
      task.cancel();
      setHits([]);
      return;
    }
    const start = () => {
      const own = ++turn.current;
      // A cancelled task may still show something before it ends.
      const ifCurrent = (tell: () => void) => own === turn.current && tell();
      const running = task.run(find, text, found => ifCurrent(() => setHits(found)));
      running
        .toPromise()
        .catch(() => ifCurrent(() => setFailed(text)))
        .finally(() => ifCurrent(() => setSearching(false)));
    };
    if (submitted) start();
    else pause.current = setTimeout(start, typingPause);
  });
  return [search, hits, isSearching, failed] as const;
}
