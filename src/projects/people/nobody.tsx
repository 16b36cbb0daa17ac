import { NoEntries } from '@/ui/no_entries';

/** In place of people to choose from: others are invited by their address. */
export const Nobody = ({ term }: { term: string }) => (
  <NoEntries
    showIcon={false}
    regularFontSize
    text={
      term
        ? 'Nobody has this name. Enter an email address to invite somebody new.'
        : 'Enter an email address to invite somebody.'
    }
  />
);
