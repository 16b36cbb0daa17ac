import { getInitials } from '@/core/utils';

/** A new name changes what avatars show. */
export const withInitials = <Props extends { name?: unknown }>(props: Props): Props =>
  typeof props.name === 'string' && props.name ? { ...props, initials: getInitials(props.name) } : props;
