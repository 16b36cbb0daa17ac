import assert from 'node:assert/strict';
import { test } from 'node:test';
import '../clock';
import { startService } from '../../service';
import { Memory, startPhone, type Phone, type PhoneOptions, type System } from './phone';

export type Service = Awaited<ReturnType<typeof startService>>;

interface Road {
  system: System;
  isAndroid: boolean;
  service: Service;
  /** Starts the app for Mara, who has signed in before. With a new memory it is the first start ever. */
  start: (options?: Partial<PhoneOptions>) => Promise<Phone>;
}

export async function logIn(phone: Phone, email = 'demo@zidorizu.test') {
  await phone.type('Work email', email);
  await phone.type('Password', 'demo');
  await phone.press('Login');
}

export const seeMyWork = (phone: Phone) => phone.see(/^Menu(, |$)/);

/** Mara, who has two teams. */
export async function enterTeam(phone: Phone) {
  await logIn(phone);
  await phone.press('Tidewater Coffee');
}

export const seeTask = (phone: Phone) => phone.see('Copy WEB-1');

export async function openTask(phone: Phone) {
  await phone.press(/^Choose photos for the home page, WEB-1/);
  await seeTask(phone);
}

async function signInOnce(options: PhoneOptions): Promise<Memory> {
  const phone = await startPhone(options);
  try {
    await enterTeam(phone);
    await seeMyWork(phone);
    return phone.memory;
  } finally {
    phone.end();
  }
}

/** What a user does, on a phone of each system and with a service of its own. Nothing may throw on the way. */
export function road(
  name: string,
  walk: (road: Road) => Promise<void>,
  systems: System[] = ['ios', 'android'],
): void {
  for (const system of systems)
    test(`${system}: ${name}`, async () => {
      const service = await startService({ port: 0 });
      const common = { system, service: service.address };
      const phones: Phone[] = [];
      let kept: Memory | undefined;
      const start: Road['start'] = async (options) => {
        const memory = options?.memory ?? (kept ??= await signInOnce({ ...common, memory: new Memory() }));
        const phone = await startPhone({ ...common, ...options, memory });
        phones.push(phone);
        return phone;
      };
      try {
        await walk({ system, isAndroid: system === 'android', service, start });
        assert.deepEqual(
          phones.flatMap(({ errors }) => errors),
          [],
        );
      } finally {
        for (const phone of phones) phone.end();
        await service.close();
      }
    });
}
