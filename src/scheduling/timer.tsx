import type { ReactNode } from 'react';

// TODO: Offer the hand-off to an outside timer here, once the timer control can use it.
export const HarvestProvider = ({ children }: { children: ReactNode }) => children;
