export { List, type ListProps } from './list';
export { ListItem, type ListItemProps, type ListMetaItem } from './list_item';
export { ListItemPlaceholder } from './placeholder';
export type { ListAction } from './swipe_row';
