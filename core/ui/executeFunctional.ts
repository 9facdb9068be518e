/** A plain value, or a function that gives it: children that may depend on a control's state are such. */
export type Functional<Value, Args extends unknown[]> = Value | ((...args: Args) => Value);

export const executeFunctional = <Value, Args extends unknown[]>(value: Functional<Value, Args>, ...args: Args) =>
  typeof value === 'function' ? (value as (...args: Args) => Value)(...args) : value;

/** Lets a control's own drawing take the children for each state. */
export const wrapFunctional =
  <Value, Args extends unknown[], Result>(render: (value: Value, ...args: Args) => Result, value: Functional<Value, Args>) =>
  (...args: Args) =>
    render(executeFunctional(value, ...args), ...args);
