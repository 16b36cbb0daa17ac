/** TODO: The dot of the user's running timer. */
export const TimeTrackingElement = () => null;
