import { disableAlerts, enableAlerts, subscribeToAlerts, type Alert } from '@/core/alerts';
import { getMessage, handleServerError } from '@/core/errors';

const failure = (
  status: number,
  body: object = {},
  url = 'https://api.test/projects/p1',
  method = 'post',
) => ({
  status,
  response: { status, ...body },
  config: { method, url },
});
const gone = 'is no longer available, or you may not have access to it.';

it.each([
  ['a missing milestone', failure(404, {}, 'https://api.test/milestones/m1'), `Milestone ${gone}`],
  [
    'an action on a missing task',
    failure(404, {}, 'https://api.test/tasks/t1/complete'),
    `This resource ${gone}`,
  ],
  ['a conflict that names its reason', failure(409, { data: { message: 'Taken' } }), 'Taken'],
  ['a conflict without one', failure(409, { message: 'Conflict' }), 'Please fill all fields.'],
  ['a message inside the data', failure(400, { message: 'Outer', data: { message: 'Inner' } }), 'Inner'],
  ['a message as a record', failure(400, { message: { message: 'Deep' } }), 'Deep'],
  ['a message of no known kind', failure(400, { message: { code: 1 } }), /^Oops.. Something happened/],
  ['a refusal that gives a reason', failure(403, { message: 'Owners only' }), 'Owners only'],
  ['a refusal without one', failure(403), "You don't have enough permissions."],
  ['a failed reading', { config: { method: 'get', url: 'x' } }, /^Oops.. We can't get the resource/],
  ['a failed change', { config: { method: 'put', url: 'x' } }, /^Oops.. Something happened/],
  ['a failure that is a text', 'Too large', 'Too large'],
  ['nothing at all', undefined, /^Oops.. Something happened/],
  ['a taken short name', failure(400, { message: 'Project already have niceID' }), /^This project shortname/],
])('explains %s', (_case, error, message) => expect(getMessage(error)).toMatch(message));

describe('handleServerError', () => {
  let alerts: Alert[];
  let unsubscribe: () => void;
  beforeEach(() => {
    alerts = [];
    unsubscribe = subscribeToAlerts((alert) => alerts.push(alert));
  });
  afterEach(() => unsubscribe());

  it('shows an alert and passes the failure on', () => {
    const error = failure(403);
    expect(() => handleServerError(error)).toThrow(expect.objectContaining(error));
    expect(() => handleServerError('Too large')).toThrow('Too large');
    expect(alerts.map(({ kind, text, duration }) => [kind, text, duration])).toEqual([
      ['info', "You don't have enough permissions.", 7000],
      ['error', 'Too large', 7000],
    ]);
  });

  it('stays quiet when the failure or the caller says so, and while alerts are off', () => {
    expect(() => handleServerError({ silent: true })).toThrow();
    expect(() => handleServerError('no', { silent: true })).toThrow();
    expect(handleServerError('Wrong code', { messageOnly: true }, false)).toBe('Wrong code');
    disableAlerts();
    handleServerError('lost', {}, false);
    enableAlerts();
    expect(alerts).toEqual([]);
  });
});
