/*
 * Plays the native half of the app's renderer. The renderer builds trees of plain nodes through
 * the methods here, and completeRoot puts a finished tree on the screen in place of the last one.
 * A change makes a new node, so what identifies a view from one drawing to the next is its owner.
 * In the other direction, report hands events to the handler that the renderer registered,
 * together with that owner.
 */
import { frame, insets } from './nativeModules';
import { placesOf } from './places';
import type { Realm } from './realm';

export interface NativeView {
  name: string;
  props: Record<string, unknown>;
  children: NativeView[];
  /** By which the renderer knows the view again. */
  owner: object;
}

type Report = (owner: object, event: string, value: unknown) => void;

/**
 * Lists a view before its children, so a search for the first match finds the outermost one.
 */
const within = (views: NativeView[]): NativeView[] => views.flatMap(view => [view, ...within(view.children)]);

const isHidden = ({ props }: NativeView) =>
  props.importantForAccessibility === 'no-hide-descendants' || props.activityState === 0 || props.display === 'none';

/** Without the screens that lie beneath, and the tabs that are not open. */
const shownIn = (views: NativeView[]): NativeView[] =>
  views
    .filter(view => !isHidden(view))
    .flatMap(view => [view, ...shownIn(view.name === 'RNSScreenStack' ? view.children.slice(-1) : view.children)]);

export const textOf = ({ name, props, children }: NativeView): string =>
  name === 'RCTRawText' ? String(props.text) : children.map(textOf).join('');

/** Keeps the views that the app builds, and reports to it what happens to them. */
export function createScreen({ own }: Realm, fail: (why: string) => void) {
  let roots: NativeView[] = [];
  let handler: Report = () => {};
  const views = () => within(roots);
  const report = ({ owner }: NativeView, event: string, value: object) => handler(owner, event, own.copy(value));

  let drawings = 0;
  // Holds owners, not views: a view is copied whenever it changes, and would otherwise be told of
  // its place again after such a drawing.
  const laidOut = new WeakSet();
  /** Many a view waits to hear of its place on the screen. */
  function layOut(view: NativeView) {
    if (laidOut.has(view.owner)) return;
    laidOut.add(view.owner);
    // Waits for a later turn, because layOut runs inside completeRoot, while the renderer is still
    // at work. Whatever its real size, the view is told that it fills the screen.
    if (view.props.onLayout) setTimeout(() => report(view, 'topLayout', { layout: frame }), 0);
    if (view.name === 'RNCWebView') setTimeout(() => report(view, 'topLoadingProgress', { progress: 1 }), 0);
    // One within another knows its own edges from the start.
    const isOutermost = view.name === 'RNCSafeAreaProvider' && views().find(({ name }) => name === view.name)?.owner === view.owner;
    if (isOutermost) setTimeout(() => report(view, 'topInsetsChange', { insets, frame }), 0);
  }

  const copy = (view: NativeView, changes: Partial<NativeView>) => ({ ...view, ...changes });
  const renderer = {
    registerEventHandler: (given: Report) => (handler = given),
    createNode: (_tag: number, name: string, _root: number, props: object, owner: object) => ({
      name,
      props: { ...props },
      children: [],
      owner,
    }),
    cloneNodeWithNewChildren: (view: NativeView) => copy(view, { children: [] }),
    // The props given are laid over the old ones, so those not mentioned survive. The children are
    // kept too, unlike in the other two clones, which start empty for the renderer to append to.
    cloneNodeWithNewProps: (view: NativeView, props: object) => copy(view, { props: { ...view.props, ...props } }),
    cloneNodeWithNewChildrenAndProps: (view: NativeView, props: object) => copy(view, { children: [], props: { ...view.props, ...props } }),
    createChildSet: () => [],
    appendChild(parent: NativeView, child: NativeView) {
      // Records the complaint but still builds the tree, so the test goes on and fails at its end.
      if (child.name === 'RCTRawText' && !/Text/.test(parent.name)) fail(`The text "${textOf(child)}" stands bare in a ${parent.name}`);
      parent.children.push(child);
    },
    appendChildToSet: (set: NativeView[], child: NativeView) => set.push(child),
    completeRoot(_root: number, next: NativeView[]) {
      // Has to come before the layout, which looks through the new tree.
      roots = next;
      drawings += 1;
      views().forEach(layOut);
    },
  };
  // Looks up the very object, so a view kept from before a redrawing may not be found and then
  // counts as lying at 0, 0. Find it afresh before pressing.
  const placeOf = (view: NativeView) => placesOf(roots).get(view) ?? { x: 0, y: 0 };
  return { renderer, views, placeOf, report, shown: () => shownIn(roots), drawings: () => drawings };
}
