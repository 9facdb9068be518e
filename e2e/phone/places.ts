import { frame } from './nativeModules';
import type { NativeView } from './views';

export interface Place {
  x: number;
  y: number;
}

const LINE = 24;
const isNumber = (value: unknown): value is number => typeof value === 'number';
/** The screens of a navigator lie on top of each other. */
const isStack = ({ name }: NativeView) => /^RNSScreen(Stack|Container)/.test(name);

/** Where the middle of each view lies, roughly: what follows each other stands side by side in a row, else one below the other. */
export function placesOf(roots: NativeView[]) {
  const places = new Map<NativeView, Place>();
  /** Gives the view's height. */
  function place(view: NativeView, x: number, y: number, room: number): number {
    const { props, children } = view;
    const width = isNumber(props.width) ? props.width : room;
    const inFlow = children.filter(child => !isStack(view) && child.props.position !== 'absolute');
    const share = props.flexDirection === 'row' ? width / inFlow.length : 0;
    let height = /Text|Switch|Image/.test(view.name) ? LINE : 0;
    let [right, below] = [x, y];
    for (const child of children) {
      const { left, top } = child.props;
      if (!inFlow.includes(child)) place(child, x + (isNumber(left) ? left : 0), y + (isNumber(top) ? top : 0), width);
      else if (share) {
        height = Math.max(height, place(child, right, y, share));
        right += share;
      } else {
        below += place(child, x, below, width);
        height = Math.max(height, below - y);
      }
    }
    if (isNumber(props.height)) height = props.height;
    places.set(view, { x: x + width / 2, y: y + height / 2 });
    return height;
  }
  roots.reduce((y, root) => y + place(root, 0, y, frame.width), 0);
  return places;
}
