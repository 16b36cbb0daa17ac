import { useState } from 'react';

/** A state that begins as given, and takes over what is given later. */
export function useFollowing<Value>(given: Value) {
  const [state, setState] = useState({ given, value: given });
  if (state.given !== given) setState({ given, value: given });
  return [state.value, (value: Value) => setState({ given, value })] as const;
}
