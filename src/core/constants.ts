export interface LabelColor {
  primary: string;
  /** a companion shade, where a gradient ends */
  secondary: string;
  text: '#fff' | '#000';
  /** whether the colour picker offers it; labels may still carry the others */
  selectable: boolean;
}

const palette: [primary: string, secondary: string, text: '#fff' | '#000', selectable?: false][] = [
  ['#000080', '#000066', '#fff'],
  ['#0000ff', '#0000cc', '#fff'],
  ['#031a6b', '#3752af', '#fff'],
  ['#4682b4', '#315f7c', '#fff'],
  ['#5db4ff', '#0089ff', '#fff'],
  ['#8dd7ff', '#5cc0f5', '#fff'],
  ['#00ffff', '#00cccc', '#000'],
  ['#626262', '#2f2f2f', '#fff'],
  ['#cecece', '#a2a2a2', '#000'],
  ['#d3d3d3', '#a9a9a9', '#000'],
  ['#efefef', '#dfdfdf', '#000'],
  ['#f1f7fd', '#d7e4ef', '#000'],
  ['#fff4f4', '#fededf', '#000'],
  ['#fffaee', '#efe5ce', '#000'],
  ['#008000', '#006600', '#fff'],
  ['#008080', '#006666', '#fff'],
  ['#00ff00', '#00cc00', '#000'],
  ['#02bdad', '#00a99b', '#fff'],
  ['#20f0c5', '#03cea4', '#fff'],
  ['#32cd32', '#28a428', '#fff'],
  ['#7527d3', '#5d03bd', '#fff'],
  ['#800080', '#660066', '#fff'],
  ['#9780ff', '#512df6', '#fff'],
  ['#df67ff', '#c44ae4', '#fff'],
  ['#a52a2a', '#7f2020', '#fff'],
  ['#dd8d31', '#a75f0c', '#fff'],
  ['#feae4c', '#ff8e42', '#000'],
  ['#ff0000', '#cc0000', '#fff'],
  ['#ff00ff', '#cc00cc', '#fff'],
  ['#ff735f', '#ff5a43', '#fff'],
  ['#ff81be', '#ff278f', '#fff'],
  ['#ffa500', '#cc8400', '#000'],
  ['#ffcc34', '#f6b800', '#000'],
  ['#ffc107', '#f6b800', '#000', false],
  ['#ffee7e', '#ffe01a', '#000'],
  ['#ffff00', '#cccc00', '#000'],
  ['#f9a33a', '#ff8e42', '#000', false],
  ['#fc93ae', '#e27390', '#fff', false],
  ['#2ad7d5', '#2db5b3', '#fff', false],
];

/** Label colours by their main shade, in the order in which the colour picker lists them. */
export const COLORS: Readonly<Record<string, LabelColor>> = Object.fromEntries(
  palette.map(([primary, secondary, text, selectable = true]) => [
    primary,
    { primary, secondary, text, selectable },
  ]),
);

/** The built-in labels, in the order in which they are listed. */
export const DEFAULT_LABELS: readonly string[] = [
  'High Priority',
  'Medium Priority',
  'Low Priority',
  'Blocked',
];

// Groups that close a board grouped by task list. `static`: no real task list, so nothing in it is edited or
// dragged, and its tasks are fetched by `type` for the whole project.
export const COMPLETED_TASK_GROUP = {
  id: 'completed',
  name: 'Completed',
  static: true,
  pseudo: true,
  color: '#02bdad',
  textColor: '#02bdad',
  type: 'completed',
  order: 999998,
} as const;

export const ARCHIVED_TASK_GROUP = {
  id: 'archived',
  name: 'Archived',
  static: true,
  pseudo: true,
  type: 'archived',
  order: 999999,
} as const;

export const DEFAULT_LARGE_FETCH_LIMIT = 1000;
/** Height of the row under the top bar with search, filters or tabs; lists leave that much room at their top. */
export const SECONDARY_HEADER_HEIGHT = 50;
export const PASSWORD_MIN_LENGTH = 8;
export const PASSWORD_MAX_LENGTH = 48;
export const DEFAULT_TASKS_VIEW = 'table';
/** No module has this id, so a project opens on its first module until the user has chosen one. */
export const DEFAULT_MOBILE_PROJECT_ROUTE = 'discussion';

/** Lists of values that must all hold, by the field letters of the recurrence library. */
export interface PredefinedSchedule {
  /** months, 1 to 12 */
  M?: number[];
  /** days of the month; 0 is the last one */
  D?: number[];
  /** weekdays, 1 (Sunday) to 7 */
  d?: number[];
  /** which of those weekdays in the month; 0 is the last one */
  dc?: number[];
  /** weeks of the month */
  wm?: number[];
  /** seconds after midnight */
  t: number[];
}

const upTo = (last: number) => Array.from({ length: last }, (_, index) => index + 1);
const t = [9 * 3600];

export const PREDEFINED_RECURSIONS: readonly { id: string; schedule: PredefinedSchedule }[] = [
  { id: 'custom', schedule: { D: upTo(31), d: [2], t } },
  { id: 'firstDayOfMonth', schedule: { M: upTo(12), D: [1], t } },
  { id: 'firstMondayOfMonth', schedule: { M: upTo(12), d: [2], dc: [1], t } },
  { id: 'lastDayOfMonth', schedule: { M: upTo(12), D: [0], t } },
  { id: 'lastFridayOfMonth', schedule: { M: upTo(12), d: [6], dc: [0], t } },
  { id: 'everyMonday', schedule: { d: [2], wm: upTo(6), t } },
  { id: 'everyFriday', schedule: { d: [6], wm: upTo(6), t } },
  { id: 'firstDayOfQuarter', schedule: { M: [1, 4, 7, 10], D: [1], t } },
  { id: 'lastDayOfQuarter', schedule: { M: [3, 6, 9, 12], D: [0], t } },
];

export const CURRENCY_SYMBOLS: Readonly<Record<string, string>> = {
  usd: '$',
  eur: '€',
  gbp: '£',
  inr: '₹',
  jpy: '¥',
  cad: 'C$',
  aud: 'A$',
  chf: 'Fr',
  mxn: 'MX$',
  try: '₺',
  ils: '₪',
  rub: '₽',
  cny: 'CN¥',
};

/** The interface's languages, by their codes. */
export const LANGUAGE_OPTIONS = [
  { id: 'en' },
  { id: 'zh' },
  { id: 'fr' },
  { id: 'de' },
  { id: 'it' },
  { id: 'ja' },
  { id: 'pt' },
  { id: 'ru' },
  { id: 'es' },
] as const;

export type LanguageId = (typeof LANGUAGE_OPTIONS)[number]['id'];
