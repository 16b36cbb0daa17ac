import {
  createContext,
  type ReactNode,
  type RefObject,
  useContext,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import type { ScrollView } from 'react-native';

// Of the pages behind tabs only the chosen one is there. What the user had before their eyes comes back with it.

type Places = ReadonlyMap<string, unknown>;

interface Page {
  /** where its parts stood when it was left, until they have asked */
  left: Map<string, unknown>;
  /** tell where they stand */
  parts: Map<string, () => unknown>;
}

const PageContext = createContext<Page | undefined>(undefined);

interface KeptPlacesProps {
  /** the page that is shown */
  page: string;
  children: ReactNode;
}

/** Stands around the pages for as long as their screen is open. */
export function KeptPlaces({ page, children }: KeptPlacesProps) {
  const [places] = useState(() => new Map<string, Places>());
  return (
    <PageWithPlaces key={page} id={page} places={places}>
      {children}
    </PageWithPlaces>
  );
}

interface PageWithPlacesProps {
  id: string;
  places: Map<string, Places>;
  children: ReactNode;
}

function PageWithPlaces({ id, places, children }: PageWithPlacesProps) {
  const [page] = useState((): Page => ({ left: new Map(places.get(id)), parts: new Map() }));
  // It hears that it has to go before its parts do.
  useLayoutEffect(
    () => () => {
      const parts = [...page.parts].map(([name, getPlace]) => [name, getPlace()] as const);
      places.set(id, new Map([...page.left, ...parts]));
    },
    [id, places, page],
  );
  return <PageContext value={page}>{children}</PageContext>;
}

/**
 * Where a part of the page stood when the page was left; `getPlace` tells where it stands by now, as soon as it knows.
 * A part that comes anew while the page is shown begins at its beginning.
 */
export function useKeptPlace<Place>(name: string, getPlace: () => Place | undefined): Place | undefined {
  const page = useContext(PageContext);
  const [place] = useState(() => page?.left.get(name) as Place | undefined);
  useLayoutEffect(() => {
    page?.left.delete(name);
    page?.parts.set(name, () => getPlace() ?? place);
    return () => void page?.parts.delete(name);
  });
  return place;
}

/** For a page that scrolls as a whole. */
export function useKeptScroll<Scroller extends Pick<ScrollView, 'scrollTo'>>(): RefObject<Scroller | null> {
  const scroller = useRef<Scroller>(null);
  const top = useKeptPlace('page', () => (scroller.current as { scrollTop?: number } | null)?.scrollTop);
  useLayoutEffect(() => {
    if (top) scroller.current?.scrollTo({ y: top, animated: false });
  }, [top]);
  return scroller;
}
