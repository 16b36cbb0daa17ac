export * from './changes';
export { getNextOffset, getReach } from './pages';
export * from './queries';
export { useTeamsNotificationsCount } from './team_counts';
