import { useEffect } from 'react';
import { AccessibilityInfo } from 'react-native';

/** Has screen readers on phones speak what has just come up; in browsers `role="alert"` does. */
export function useAnnouncement(
  text: string | null | undefined | false,
  /** changes when the same text comes up once more */
  id?: number,
): void {
  useEffect(() => {
    if (text) AccessibilityInfo.announceForAccessibility(text);
  }, [text, id]);
}
