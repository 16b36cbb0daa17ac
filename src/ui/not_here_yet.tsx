import { NoEntries } from './no_entries';

/** Stands in for what isn't built yet. */
export const NotHereYet = ({ text }: { text: string }) => (
  <NoEntries showIcon={false} regularFontSize text={text} />
);
