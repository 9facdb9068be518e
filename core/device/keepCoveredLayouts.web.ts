import { UIManager } from 'react-native';

/**
 * A browser takes a covered screen out of the layout, and `onLayout` would tell each of its views that it has no size:
 * a pager then drops all pages but the open one, with what was chosen and typed in them. As on a phone, they are told nothing.
 */
export function keepCoveredLayouts(): void {
  // Every `onLayout` is measured by it, and in a browser it is given the element.
  const manager = UIManager as unknown as { measure: (element: Element, report: (...layout: number[]) => void) => void };
  const { measure } = manager;
  manager.measure = (element, report) =>
    measure(element, (...layout) => {
      if (element.getClientRects().length > 0) report(...layout);
    });
}
