import { alreadyTold } from '@/core/errors';
import { makeGetMilestone } from '@/domain/milestones/selectors';
import { createRecursionRule, removeRecursionRule, updateRecursionRule } from '@/domain/recursion_rules';
import { makeGetTask } from '@/domain/tasks/selectors';
import { resourceRepeatEditor } from '@/navigation/layouts';
import { showModal } from '@/navigation/openers';
import { store } from '@/store';
import type { Id } from '@/store/records';

type Repeated = { taskId: Id } | { milestoneId: Id };

const findTask = makeGetTask();
const findMilestone = makeGetMilestone();

function getItem(item: Repeated) {
  const { tasks, milestones } = store.getState();
  return 'taskId' in item
    ? findTask(tasks.items, item.taskId)
    : findMilestone(milestones.items, item.milestoneId);
}

/** New rules that the service hasn't confirmed yet, by their item: a second one would repeat the item twice. */
const underWay = new Map<Id, Promise<Id | undefined>>();

/**
 * Opens the editor of how an item repeats, and sends what comes back. The item's rule is that of the moment of the
 * answer: others may have set or ended it while the editor was open.
 */
export function openRepeatEditor(item: Repeated): void {
  const found = getItem(item);
  if (!found) return;
  const { id, project, rule } = found;
  const isTask = 'taskId' in item;
  const getRule = () => underWay.get(id) ?? getItem(item)?.rule;

  showModal(
    resourceRepeatEditor({
      title: isTask ? 'Repeat this task' : 'Repeat this milestone',
      projectId: project,
      rule,
      async onSubmit(fields) {
        // Nothing may come between the look for a rule and the making of one.
        const known = getRule();
        const current = known && (await known);
        if (current) return updateRecursionRule(current, fields).catch(alreadyTold);
        const created = createRecursionRule({ [isTask ? 'source_task' : 'source_milestone']: id, ...fields });
        const confirmed = created.then((answer) => answer?.id, alreadyTold);
        underWay.set(id, confirmed);
        await confirmed;
        underWay.delete(id);
      },
      async onDisable() {
        const current = await getRule();
        if (current) await removeRecursionRule(current).catch(alreadyTold);
      },
    }),
  );
}
