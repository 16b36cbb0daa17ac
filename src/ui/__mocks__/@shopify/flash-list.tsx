// Tests have no layout, and the real list waits for it before it draws a row. Jest takes this file by its place.

import { Fragment, type ReactElement, type ReactNode } from 'react';

interface FlashListProps {
  data?: readonly any[] | null;
  renderItem: (row: { item: any; index: number }) => ReactNode;
  keyExtractor?: (item: any, index: number) => string;
  ListHeaderComponent?: ReactElement;
  ListEmptyComponent?: ReactElement;
  ListFooterComponent?: ReactElement;
}

export const FlashList = ({ data, renderItem, keyExtractor, ...list }: FlashListProps) => (
  <>
    {list.ListHeaderComponent}
    {data?.length
      ? data.map((item, index) => (
          <Fragment key={keyExtractor?.(item, index) ?? index}>{renderItem({ item, index })}</Fragment>
        ))
      : list.ListEmptyComponent}
    {list.ListFooterComponent}
  </>
);
