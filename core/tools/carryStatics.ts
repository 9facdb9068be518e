/** They tell React what a component is, or belong to classes. */
const REACTS_OWN = new Set([
  '$$typeof',
  'type',
  'compare',
  'render',
  'displayName',
  'propTypes',
  'defaultProps',
  'contextType',
  'childContextTypes',
]);

/** Gives a wrapper what was hung on the component, such as `navigationOptions`. */
export const carryStatics = <Wrapper extends object, Component extends object>(wrapper: Wrapper, component: Component) =>
  Object.assign(wrapper, Object.fromEntries(Object.entries(component).filter(([key]) => !REACTS_OWN.has(key)))) as Wrapper &
    Pick<Component, keyof Component>;
