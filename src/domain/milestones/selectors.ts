import { makeFindRecord, makeListSelector } from '@/domain/list_selector';
import type { Order } from '@/domain/order';
import { compareNames, compareTexts, toPosition, toTime } from '@/domain/sorting';
import type { Id, MilestoneRecord } from '@/store/records';

type MaybeId = Id | null | undefined;

/** The next to start first; those without a start last. */
const byStart: Order<MilestoneRecord> = {
  getNumber: ({ start }) => toTime(start, Infinity),
  getSecondNumber: ({ created_at }) => toTime(created_at, Infinity),
  compare: (a, b) => compareNames(a, b) || compareTexts(a.id.toLowerCase(), b.id.toLowerCase()),
};
const byPosition: Order<MilestoneRecord> = { getNumber: ({ order }) => toPosition(order) };

const isActive = (projectId: MaybeId) => (milestone: MilestoneRecord) =>
  projectId && milestone.project === projectId && !milestone.removed && !milestone.archived;

const findMilestone = makeFindRecord<MilestoneRecord>((milestone, id) => milestone.id === id);
const getSortedMilestones = makeListSelector((projectId: MaybeId) => {
  const isActiveHere = isActive(projectId);
  return (milestone: MilestoneRecord) => !milestone.is_list && isActiveHere(milestone);
}, byStart);
const getSortedListsAndMilestones = makeListSelector(isActive, byPosition);

/** The milestone or list with that id, whatever its state. */
export const makeGetMilestone = () => findMilestone;
/** The project's milestones by their start, without plain lists. */
export const makeGetSortedActiveProjectMilestones = () => getSortedMilestones;
/** The project's lists and milestones alike, as the user has arranged them. */
export const makeGetSortedActiveProjectLists = () => getSortedListsAndMilestones;
export const makeGetSortedActiveProjectListsAndMilestones = () => getSortedListsAndMilestones;
