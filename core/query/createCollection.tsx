import { createContext, use, useId, useLayoutEffect, useState, type ReactNode } from 'react';

/**
 * Gathers a value from each component that registers one, such as the refetch of every tile on a page.
 * Each call makes a collection of its own.
 */
export function createCollection<Value>() {
  type Store = Map<string, Value>;
  const StoreContext = createContext<Store | undefined>(undefined);

  function Provider({ store, children }: { store?: Store; children?: ReactNode }) {
    const [own] = useState<Store>(() => new Map());
    return <StoreContext value={store ?? own}>{children}</StoreContext>;
  }

  function useRegister(value: Value | undefined) {
    const id = useId();
    const store = use(StoreContext);
    useLayoutEffect(() => {
      if (!store || value === undefined) return;
      store.set(id, value);
      return () => void store.delete(id);
    }, [store, id, value]);
    return id;
  }

  function Register({ value }: { value?: Value }) {
    useRegister(value);
    return null;
  }

  return { Provider, Register, useRegister };
}
