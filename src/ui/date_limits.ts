/** The nearest moment within the limits: the system's controls limit days, but not always their hours. */
export function keepWithin(date: Date, min?: Date, max?: Date): Date {
  if (min && date < min) return min;
  return max && date > max ? max : date;
}
