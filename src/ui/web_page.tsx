import { NotHereYet } from './not_here_yet';

export interface WebPageProps {
  url: string;
  onLoad?: () => void;
  /** gives the page the focus */
  autoFocus?: boolean;
}

/** TODO: An outside page, with which the app never talks. */
export const WebPage = (_props: WebPageProps) => <NotHereYet text="Web pages can't be shown here yet." />;
