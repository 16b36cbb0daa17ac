import type { ReactNode } from 'react';
import type { Id } from '@/store/records';

// TODO: Offer the hand-off to an outside timer here, once the timer control can use it.
export const HarvestProvider = ({ children }: { children: ReactNode }) => children;

interface TimeTrackerCtaProps {
  /** without one it shows whatever timer of the user runs */
  taskId?: Id;
  projectId?: Id;
  withIcon?: boolean;
}

// TODO: the user's running timer, and what starts and stops it.
export const TimeTrackerCta = (_props: TimeTrackerCtaProps) => null;
