import { calls } from './calls';
import type { Call, TeamCall } from './call';
import { checkRights } from './rights';
import { Refusal, type Session, type World } from './world';

interface Route {
  method: string;
  words: string[];
  name: string;
  token: keyof typeof calls;
  answer: (call: any) => unknown;
}

const isPlace = (word: string) => word.startsWith('{');

const routes: Route[] = Object.entries(calls).flatMap(([token, table]) =>
  Object.entries(table).map(([name, answer]) => {
    const [method, path] = name.split(' ') as [string, string];
    return { method, name, words: path.split('/'), token: token as keyof typeof calls, answer };
  }),
);

// Fixed words are tried before places, from left to right.
const rank = ({ words }: Route) => words.map((word) => Number(isPlace(word))).join('');
routes.sort((a, b) => rank(a).localeCompare(rank(b)));

export function findRoute(
  method: string,
  path: string,
): { route: Route; params: Record<string, string> } | null {
  const words = path.split('/');
  const route = routes.find(
    (one) =>
      one.method === method &&
      one.words.length === words.length &&
      one.words.every((word, index) => isPlace(word) || word === words[index]),
  );
  if (!route) return null;
  const places = route.words.flatMap((word, index) =>
    isPlace(word) ? [[word.slice(1, -1), decodeURIComponent(words[index]!)]] : [],
  );
  return { route, params: Object.fromEntries(places) };
}

function sessionFor(world: World, { token, name }: Route, authorization?: string): Session | null {
  if (token === 'none') return null;
  if (!authorization) throw new Refusal(401, 'Unauthorized');
  const session = world.sessions.get(authorization.replace(/^Bearer /, ''));
  // 441 signs the user out: the token has expired, or the service has been started anew since.
  if (!session) throw new Refusal(441, 'Your session has ended');
  const isTeamToken = !!session.team;
  if ((token === 'team' && !isTeamToken) || (token === 'account' && isTeamToken)) {
    throw new Refusal(403, `"${name}" takes the ${token} token`);
  }
  return session;
}

export type Request = Omit<Call, 'params' | 'query'> & { method: string; url: string };

/** Answers one request. The entries of a batch pass here too, each as if it were sent alone. */
export async function answer(request: Request): Promise<unknown> {
  const { pathname, searchParams } = new URL(request.url, 'http://localhost');
  if (pathname === '/batch') return answerBatch(request);
  const found = findRoute(request.method, pathname.slice(1));
  if (!found) throw new Refusal(404, 'There is no such call');
  const session = sessionFor(request.world, found.route, request.headers.authorization);
  const query = Object.fromEntries(searchParams);
  const call = { ...request, ...session, query, params: found.params };
  if (found.route.token === 'team') checkRights(call as TeamCall, found.route.name);
  return (await found.route.answer(call)) ?? {};
}

async function answerBatch(request: Request): Promise<unknown> {
  const results = [];
  for (const { method, url, body } of request.body.requests) {
    const entry = { ...request, method: method.toUpperCase(), url: `/${url.replace(/^\//, '')}`, body };
    results.push(
      await answer(entry).then(
        () => ({ status: 200 }),
        (error) => ({ status: error.status ?? 500, message: error.message }),
      ),
    );
  }
  return { results };
}
