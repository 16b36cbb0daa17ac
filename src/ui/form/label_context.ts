import { createContext } from 'react';

/** The label above an input, which names it for screen readers. */
export const FieldLabelContext = createContext<string | undefined>(undefined);
