/*
 * Adds one task to the autumn menu whose Markdown description mixes headings, nested lists, a
 * quote, a table, code, links and mentions. The text takes in the ids of members and a label and
 * the number of the tasting task, so people, projects and tasks have to exist before it.
 */
import { blank } from '../blank';
import type { Team } from '../world';
import { day, daysAgo } from './dates';
import type { People } from './people';
import type { Plan } from './projects';
import type { DemoTasks } from './tasks';

/** A task whose description holds every kind of formatting. */
export function addRichText(team: Team, people: People, { projects: { menu } }: Plan, tasks: DemoTasks) {
  const designTeam = people.ana.labels[0];
  // The first group of the project in the order of insertion; the project must have one, since its
  // id is read below.
  const group = [...team.task_groups.values()].find(({ project }) => project === menu.id)!;
  // Raised before the number is used, so after AUT-7 this task becomes AUT-8 and later ones go on
  // from there.
  menu.last_task_number += 1;
  const row = blank.task({
    id: 't_recipes_demo',
    name: 'Write down how we make the new drinks',
    project: menu.id,
    task_group: group.id,
    nice_id: `${menu.nice_id}-${menu.last_task_number}`,
    order: team.tasks.size + 1,
    order_milestone: team.tasks.size + 1,
    created_by: people.ana.id,
    created_at: daysAgo(4),
    assignees: [people.ana.id],
    due_date: day(11),
    description: `# Autumn drinks

One page for each drink, so that **everybody** makes it the *same* way. <@${people.jonas.id}> weighs, <~${designTeam}> draws, <@everyone> tastes. It follows ${tasks.tasting.nice_id}.

## What belongs on a page

1. The amounts
   - in grams, never in spoons
   - for one cup and for six
2. The steps
   1. what can wait
   2. what can't
3. A picture :coffee:

> If it takes longer than two minutes, it is a cake.
>
> — Jonas

### So far

| Drink | Coffee | Milk | Tried by |
|:--|--:|--:|---|
| Pumpkin latte | 18 g | 160 ml | <@${people.mara.id}> |
| Plum and cardamom, served cold | 22 g | – | nobody yet |

The scale sends its lines like this, and \`net\` is what counts:

\`\`\`
2026-10-02T09:14:07Z  scale-2  gross=214.5g  tare=196.5g  net=18.0g  drink=pumpkin_latte
\`\`\`

---

Older recipes: [the shared folder](https://example.com/recipes), or www.example.com/autumn for the pictures.`,
  });
  team.tasks.set(row.id, row);
}
