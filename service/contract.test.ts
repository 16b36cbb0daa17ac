/** @jest-environment node */
import { createHmac } from 'node:crypto';
import { readFileSync } from 'node:fs';

import ts from 'typescript';

import { contract } from '../src/api/contract.fixture';
import { blank } from './blank';
import { Page } from './call';
import { callTable } from './contract';
import { addDemo } from './demo';
import { kinds } from './kinds';
import { answer } from './router';
import { World, type Row, type Table, type TableName, type Team } from './world';

// The records as the service sends them, in the app's own words.
const source = ts.createSourceFile(
  'records.ts',
  readFileSync('src/store/records.ts', 'utf8'),
  ts.ScriptTarget.Latest,
  true,
);
const records = new Map(
  source.statements
    .filter(ts.isInterfaceDeclaration)
    .map((one) => [one.name.text.replace(/Sent$/, 'Record'), one.members]),
);
const patterns: Record<string, RegExp> = {
  Id: /^\w{7,14}$/,
  RoleId: /^(owner|manager|regular|client|\w{7,14})$/,
  Provider: /^(google|microsoft|zoom|webex)$/,
  IsoDate: /^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d\.\d{3}Z$/,
};

/** Says where a value does not have the form of a type. */
function misfits(value: any, type: ts.TypeNode, place: string): string[] {
  const wrong = [`${place}: ${JSON.stringify(value)} is no ${type.getText()}`];
  const fields = (members: ts.NodeArray<ts.TypeElement>) =>
    value === null || typeof value !== 'object'
      ? wrong
      : members.filter(ts.isPropertySignature).flatMap((member) => {
          const name = (member.name as ts.Identifier).text;
          if (value[name] === undefined) return member.questionToken ? [] : [`${place}.${name} is missing`];
          return misfits(value[name], member.type!, `${place}.${name}`);
        });
  if (ts.isArrayTypeNode(type)) {
    return Array.isArray(value)
      ? value.flatMap((one, index) => misfits(one, type.elementType, `${place}[${index}]`))
      : wrong;
  }
  if (ts.isUnionTypeNode(type)) {
    return type.types.some((one) => misfits(value, one, place).length === 0) ? [] : wrong;
  }
  if (ts.isIntersectionTypeNode(type)) return type.types.flatMap((one) => misfits(value, one, place));
  if (ts.isParenthesizedTypeNode(type)) return misfits(value, type.type, place);
  if (ts.isTypeLiteralNode(type)) return fields(type.members);
  if (ts.isTypeReferenceNode(type)) {
    const name = (type.typeName as ts.Identifier).text;
    const members = records.get(name);
    if (members) return fields(members);
    const pattern = patterns[name];
    return !pattern || (typeof value === 'string' && pattern.test(value)) ? [] : wrong;
  }
  if (ts.isLiteralTypeNode(type))
    return JSON.stringify(value) === type.getText().replaceAll("'", '"') ? [] : wrong;
  const basic = { [ts.SyntaxKind.StringKeyword]: 'string', [ts.SyntaxKind.NumberKeyword]: 'number' };
  const wanted = { ...basic, [ts.SyntaxKind.BooleanKeyword]: 'boolean' }[
    type.kind as ts.SyntaxKind.StringKeyword
  ];
  return !wanted || typeof value === wanted ? [] : wrong;
}

function typeOf(text: string): ts.TypeNode {
  const file = ts.createSourceFile('answer.ts', `type Answer = ${text}`, ts.ScriptTarget.Latest, true);
  return (file.statements[0] as ts.TypeAliasDeclaration).type;
}

const rows = callTable
  .trim()
  .split(/^# /m)
  .flatMap((section) => {
    const [token, ...lines] = section.trim().split('\n');
    return lines.filter(Boolean).map((line) => {
      const [asked, events = ''] = line.split(' ! ') as [string, string?];
      const [request, shape = '{}'] = asked.split(' => ') as [string, string?];
      const [method, path, ...body] = request.split(' ') as [string, string, ...string[]];
      return { token, method, path, body: body.join(' '), shape, events };
    });
  });

/** What the app changes of a record, by the first part of the path. */
const changedFields = new Map(
  [...contract.matchAll(/^PUT ([\w-]+)\/{id}: .*; (?:json|form) (.*)$/gm)].map(([, path, fields]) => [
    path,
    fields!.split(' '),
  ]),
);
/** The local service has nothing that depends on them. */
const LEFT_ASIDE = ['force', 'annotations_task_id', 'file'];

const device = 'a-phone';

function idOf(team: Team, name: string): string {
  const first = (table: Table) => [...table.values()][0];
  const special: Record<string, () => Row | undefined> = {
    item: () => first(team.checklists)!.items[0],
    group: () => [...team.chats.values()].find((chat) => chat.name === 'Saturday shift'),
    personal: () => [...team.docs.values()].find(({ project }) => !project),
    supplier: () => [...team.labels.values()].find((label) => label.name === 'Supplier'),
    review: () => [...team.task_groups.values()].find((group) => group.name === 'Review'),
    dropdown: () => [...team.fields.values()].find(({ type }) => type === 'dropdown'),
    module: () => team.projects.get('p_website')!.project_modules[0],
    outside: () => blank.external_account({}),
  };
  const known = special[name]?.() ?? first(team[name as TableName]);
  if (known) return known.id;
  // The demo team has none of what no screen shows.
  const project = 'p_website';
  const places = { created_by: team.record.owner, project_id: project, projectId: project };
  const row = kinds[name as 'goals'].blank({ ...places, file_id: first(team.files)!.id });
  team[name as TableName].set(row.id, row);
  return row.id;
}

it.each(rows)('$method $path', async ({ token, method, path, body, shape, events }) => {
  const world = new World();
  const told = new Set<string>();
  addDemo(world, {});
  const team = world.teams.get('team_tidewater')!;
  const me = team.members.get(team.record.owner)!;
  const account = world.accounts.get(me.user_id)!;
  const tokens = { account: world.accountToken(account), team: world.teamToken(account, team, me) };
  // What a new user would have found in the post.
  account.reset_token = 'reset_token';
  world.mails.push({ to: 'new@zidorizu.test', subject: 'Code', code: '1234' });
  const signed = createHmac('sha256', device).update(['1.0.0', 'POST', '/verify', '5', device].join('::'));
  const secrets: Record<string, string> = {
    reset: 'reset_token',
    code: '1234',
    signature: signed.digest('hex'),
  };
  const fill = (text: string) => text.replace(/\$([a-z_]+)/g, (_, name) => secrets[name] ?? idOf(team, name));
  const file = { field: 'files', name: 'a.txt', type: 'text/plain', bytes: Buffer.from('a') };

  world.send = (_to, { type }) => told.add(type);
  const read = new Set<unknown>();
  const sent = new Proxy<object>(body && body !== '+file' ? JSON.parse(fill(body)) : {}, {
    get(target, field) {
      read.add(field);
      return Reflect.get(target, field);
    },
  });

  const result = await answer({
    world,
    address: 'http://localhost',
    method: method!,
    url: `/${fill(path!)}`,
    headers: {
      authorization: tokens[token as 'team'],
      'device-id': device,
      'app-version': '1.0.0',
      'x-timestamp': '5',
    },
    body: sent,
    uploads: body === '+file' ? [file] : [],
  });
  if (shape === 'page') expect(result).toBeInstanceOf(Page);
  else expect(misfits(JSON.parse(JSON.stringify(result)), typeOf(shape), 'answer')).toEqual([]);
  expect([...told]).toEqual(expect.arrayContaining(events.split(' ').filter(Boolean)));

  // A field that the service never looks at would seem to be saved, until the record is read again.
  const [, changed] = (body && /^PUT ([\w-]+)\/[^/]+$/.exec(`${method} ${path}`)) || [];
  const unread = changedFields
    .get(changed)
    ?.filter((field) => !read.has(field) && !LEFT_ASIDE.includes(field));
  expect(unread ?? []).toEqual([]);
});
