import { ABNORMAL, NORMAL } from '../records';

/** How a tile goes from state to state. */
export interface TileStates<State = string | null | undefined> {
  next: (state: State) => State;
  warns: (state: State) => boolean;
  /** What its corner says of a state that is no text. */
  badge?: (state: State) => string | undefined;
}

const isNotNormal = (state: unknown) => state !== NORMAL;

export const itemStates: TileStates = { next: state => (state === NORMAL ? ABNORMAL : NORMAL), warns: isNotNormal };

/** A cabinet is abnormal by its sub-assets, so one without any can't become so. */
export const bareCabinetStates: TileStates = { next: () => NORMAL, warns: isNotNormal };

/** Each state of a cycle leads to the next; one that stands in none stays. The second of a cycle is the bad one. */
function cycling(...cycles: string[][]): TileStates {
  return {
    next(state) {
      const cycle = cycles.find(states => states.includes(state ?? ''));
      return cycle ? cycle[(cycle.indexOf(state ?? '') + 1) % cycle.length] : state;
    },
    warns: state => cycles.some(([, bad]) => bad === state),
  };
}

export const environmentStates = cycling(['整洁', '有杂物'], ['无漏水', '漏水'], ['无积水', '有积水']);
export const toolStates = cycling(['完好', '损坏', '未配置']);

export const checkItemStates: TileStates<boolean | undefined> = {
  next: isBroken => !isBroken,
  warns: Boolean,
  badge: isBroken => (isBroken ? ABNORMAL : undefined),
};
