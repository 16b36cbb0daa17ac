/*
 * Fills chats, threads, task comments and notifications of the demo team, and gives the second
 * team a little news. Messages are written with their age in minutes, and the helper that stores
 * them also moves the last-message time of their chat. Some messages are kept in constants,
 * because pins, replies and notifications refer to them by id or repeat their text. Projects,
 * files, tasks and the handbook must be in the team beforehand. Notifications come last, as they
 * are built from those rows.
 */
import { blank } from '../blank';
import { noteOfDate } from '../calls/tasks';
import { addSelfChat } from '../new_team';
import { notificationFor } from '../notify';
import type { Row, Team } from '../world';
import { daysAgo, minutesAgo } from './dates';
import type { People } from './people';
import type { Pictures } from './pictures';
import type { Plan } from './projects';
import type { DemoTasks } from './tasks';

export function addTalk(
  team: Team,
  people: People,
  pictures: Pictures,
  { projects }: Plan,
  tasks: DemoTasks,
) {
  const { mara, ana, jonas, guest } = people;

  // The place is a chat, a thread or a task. Messages older than an hour count as seen by Mara and
  // Ana; newer ones are seen by their author alone, so Mara has not yet seen what Ana wrote 12
  // minutes ago. Whatever stands in given overrides this.
  const say = (place: Record<string, unknown>, author: Row, minutes: number, text: string, given = {}) => {
    const row = blank.message({
      ...place,
      author: author.id,
      text,
      created_at: minutesAgo(minutes),
      seen_by: [author.id, ...(minutes > 60 ? [mara.id, ana.id] : [])],
      ...given,
    });
    team.messages.set(row.id, row);
    const chat = team.chats.get(row.chat);
    // The time moves forward only, so older messages can be added after newer ones. Replies in
    // threads and comments on tasks pass no chat, hence the check for one.
    if (chat && (!chat.last_message_at || chat.last_message_at < row.created_at))
      chat.last_message_at = row.created_at;
    return row;
  };
  // Only the first member gets true as the second argument of chat_member, since !index holds for
  // 0 alone. The result has the shape of a place, ready for say.
  const chatWith = (given: Record<string, unknown>, ...members: Row[]) => {
    const chat = blank.chat({
      ...given,
      members: members.map(({ id }, index) => blank.chat_member(id, !index)),
    });
    team.chats.set(chat.id, chat);
    return { chat: chat.id };
  };

  const relaunch = { chat: projects.website.general_discussion };
  const day = 24 * 60;
  // Enough for several pages: a month of short notes between two who work side by side.
  const notes = [
    'The header is up for a look.',
    'Looks calm. Can the price be a little larger?',
    'Done. And the basket keeps its content now.',
    'Tried it on my old phone: quick.',
    'Two typos on the mug page.',
    'Fixed, thank you!',
    'Shall we leave out the slider?',
    'Yes please. Nobody waits for a slider.',
    'I moved the opening hours to the top.',
    'My mother found them at once. That is the test.',
  ];
  for (let index = 0; index < 40; index++) {
    // One note per 18 hours, from 32 days ago down to 2.75. The ten notes come round four times,
    // and as ten is even, each keeps its author: Ana has the even indexes, Mara the odd ones.
    say(relaunch, index % 2 ? mara : ana, (32 - index * 0.75) * day, notes[index % notes.length]!);
  }
  const plan = say(
    relaunch,
    mara,
    2 * day,
    'The plan: design until the end of next week, then **no new wishes**.',
  );
  const chat = team.chats.get(relaunch.chat)!;
  // Pinning needs the id of the plan, so it happens after that message is stored.
  Object.assign(chat, { pinned_message: plan.id, pinned_by: mara.id });
  // Kept for the replies and for two notifications below that point to it. The attachment takes
  // its id from the team's file of the same name, which must have been added before.
  const draft = say(
    relaunch,
    ana,
    26 * 60,
    `<@${mara.id}> third draft of the home page. Which red do you like?`,
    {
      reactions: [
        { member_id: mara.id, value: ':heart:' },
        { member_id: jonas.id, value: ':heart:' },
      ],
      attachments: [
        {
          id: [...team.files.values()].find(({ name }) => name === pictures.layout.name)!.id,
          name: pictures.layout.name,
          thumbnail: pictures.layout.url,
          uri: pictures.layout.url,
          url: pictures.layout.url,
          download: pictures.layout.url,
        },
      ],
    },
  );
  say({ thread: draft.id }, mara, 25 * 60, 'The brick one. It is the colour of the hall.');
  say({ thread: draft.id }, jonas, 24 * 60, 'Brick, of course.');
  say({ thread: draft.id }, ana, 23 * 60, 'Brick it is :bricks:');
  say(relaunch, guest, 300, 'The selection is ready: 31 pictures, my favourites have a star.');
  say(relaunch, jonas, 180, 'Invoice for cafés has to wait until the bank answers.', { hidden: ['client'] });
  // No text: the type and the url carry the message, and at 45 minutes it is too new to count as
  // seen by Mara.
  say(relaunch, ana, 45, '', {
    type: 'gif',
    url: `${pictures.gif.url}?width=288&height=216&smallwidth=96&smallheight=72`,
  });

  const direct = chatWith({ type: 'direct' }, mara, ana);
  say(direct, ana, 3 * day, 'Do you have ten minutes for the recipe cards?');
  say(direct, mara, 3 * day - 5, 'After four. I bring cake.');
  say(direct, ana, 90, 'Voice note, my hands are full of flour:');
  say(direct, ana, 89, '', {
    type: 'audio',
    audio_duration: 6,
    attachments: [
      {
        id: 'voice_demo',
        name: pictures.voice.name,
        thumbnail: '',
        uri: pictures.voice.url,
        url: pictures.voice.url,
        download: pictures.voice.url,
      },
    ],
  });
  say(direct, ana, 12, 'The baker can do chestnut from Monday. Shall I say yes?');

  const group = chatWith({ name: 'Saturday shift', color: '#b8860b' }, mara, ana, jonas);
  say(group, jonas, 2 * day, 'Who has the key to the market stall?');
  say(group, mara, 2 * day - 10, 'I do. I open at seven.', {
    reactions: [{ member_id: jonas.id, value: ':pray:' }],
  });
  say(group, jonas, 200, 'Rain until ten, they say. Bring the big umbrella.');

  // Takes Mara's chat with herself if the team has one and creates it otherwise, so no second one
  // appears.
  const self = [...team.chats.values()].find((one) => one.is_self && one.members[0].id === mara.id);
  const notesToSelf = { chat: (self ?? addSelfChat(team, mara)).id };
  // Without this, notes older than an hour would list Ana among those who have seen them, though
  // the chat is Mara's own.
  const mine = { seen_by: [mara.id] };
  say(notesToSelf, mara, 5 * day, 'Lot 15: plum, honey. Order 60 kg before the others do.', mine);
  say(notesToSelf, mara, 400, 'Ask Elin about the concert.', mine);

  const roastery = { chat: projects.roastery.general_discussion };
  say(roastery, jonas, 4 * day, 'The chimney sweep says yes, the office says maybe.');
  say(roastery, mara, 4 * day - 30, 'Then we ask the office what would make it a yes.');

  const comment = say(
    { task: tasks.photos.id },
    ana,
    20 * 60,
    `<@${mara.id}> the one with the steam has to be in.`,
  );
  say({ task: tasks.photos.id }, mara, 19 * 60, 'Agreed. That one first.');
  // The readable text and the raw date both come from the task, so the two agree with its due
  // date.
  say({ task: tasks.photos.id }, mara, 18 * 60, noteOfDate(tasks.photos.due_date), {
    subtype: 'changeTaskDeadline',
    system_message_data: { date: tasks.photos.due_date },
  });
  say({ task: tasks.launchText.id }, jonas, 30 * 60, 'Second paragraph: do we really say “journey”?');

  const { photos, tasting, launchText } = tasks;
  const onTask = (task: Row) => ({
    about: { id: task.id, type: 'Task' as const, name: task.name, due_date: task.due_date },
    project: task.project,
  });
  // Here about.id is the chat and message_id the message inside it. Without a project the name is
  // empty and project is undefined.
  const onMessage = (message: Row, project: Row | null = null) => ({
    about: { id: message.chat, type: 'Message' as const, name: project?.name ?? '', message_id: message.id },
    project: project?.id,
    text: message.text,
  });
  const site = projects.website;
  const handbook = team.docs.get('d_handbook')!;
  // Hours ago, read or not, and the occasion. The list runs from newest to oldest: up to 26 hours
  // unread, from 30 on read.
  const events: [number, boolean, Parameters<typeof notificationFor>[2]][] = [
    [0.4, false, { by: ana, type: 'task', action: 'tag', ...onTask(photos), text: comment.text }],
    [1, false, { by: ana, type: 'message', action: 'tag', ...onMessage(draft, site) }],
    [3, false, { by: jonas, type: 'task', action: 'assign', ...onTask(tasting) }],
    [8, false, { by: mara, type: 'task', action: 'overdue', ...onTask(photos) }],
    [
      26,
      false,
      {
        by: jonas,
        type: 'task',
        action: 'comment',
        ...onTask(launchText),
        text: 'Do we really say “journey”?',
      },
    ],
    [
      30,
      true,
      {
        by: ana,
        type: 'document',
        action: 'invite',
        about: { id: handbook.id, type: 'Message', name: handbook.name },
        project: site.id,
      },
    ],
    [50, true, { by: jonas, type: 'task', action: 'complete', ...onTask(tasting) }],
    [52, true, { by: mara, type: 'task', action: 'alert', ...onTask(launchText) }],
    [
      75,
      true,
      {
        by: ana,
        type: 'thread',
        action: 'comment',
        about: { id: draft.id, type: 'Message', name: site.name },
        project: site.id,
        text: 'Brick it is',
      },
    ],
    [
      100,
      true,
      {
        by: jonas,
        type: 'project',
        action: 'invite',
        about: { id: projects.wholesale.id, type: 'Chat', name: 'Wholesale' },
        project: projects.wholesale.id,
      },
    ],
    [
      130,
      true,
      {
        by: guest,
        type: 'team',
        action: 'join',
        about: { id: team.id, type: 'Chat', name: team.record.name },
      },
    ],
  ];
  for (const [hours, is_read, occasion] of events) {
    // is_read and created_at come after the spread, so they win over what notificationFor returns.
    // The hours turn into parts of a day: 0.4 hours is 24 minutes ago.
    const row = { ...notificationFor(team, mara, occasion), is_read, created_at: daysAgo(hours / 24) };
    team.notifications.set(row.id, row);
  }
}

/** The second team: small, but with news for the user. */
export function addMarketTalk(market: Team, mara: Row): void {
  // This lookup and the next must succeed: the owner has to be a member, and one chat has to
  // belong to a project.
  const ana = market.members.get(market.record.owner)!;
  const chat = [...market.chats.values()].find(({ project }) => project)!;
  ['Stalls are free from seven on Saturday.', `<@${mara.id}> could you bring the long table?`].forEach(
    (text, index) => {
      const message = blank.message({
        chat: chat.id,
        author: ana.id,
        text,
        created_at: minutesAgo(300 - index * 60),
      });
      market.messages.set(message.id, message);
      // Set without a comparison, unlike in say, since the texts run from older to newer: 300 and
      // then 240 minutes ago.
      chat.last_message_at = message.created_at;
      const about = { id: chat.id, type: 'Message' as const, name: 'Market days', message_id: message.id };
      const occasion = { by: ana, type: 'message', action: 'tag', about, project: chat.project, text };
      const row = { ...notificationFor(market, mara, occasion), created_at: message.created_at };
      market.notifications.set(row.id, row);
    },
  );
}
