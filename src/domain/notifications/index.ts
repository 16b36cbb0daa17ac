export * from './changes';
export * from './queries';
export { useTeamsNotificationsCount } from './team_counts';
