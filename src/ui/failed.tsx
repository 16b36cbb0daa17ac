import { BusyButton } from './busy_button';
import { NoEntries } from './no_entries';

interface FailedProps {
  /** what could not be loaded, as a sentence */
  text?: string;
  tryAgain: () => void;
}

/** Fills the place of what could not be loaded, so that it doesn't look empty. */
export const Failed = ({ text = 'This could not be loaded.', tryAgain }: FailedProps) => (
  <NoEntries showIcon={false} regularFontSize text={text}>
    <BusyButton onPress={tryAgain}>Try again</BusyButton>
  </NoEntries>
);
