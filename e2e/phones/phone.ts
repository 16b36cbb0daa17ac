import path from 'node:path';
import { readBundle, type System } from './native/bundle';
import { createEngine } from './native/engine';
import { createExpoModules, toNotification } from './native/expo';
import { createKeyboard } from './native/keyboard';
import { createLayout, type Screen } from './native/layout';
import { createModules, type Emitter } from './native/modules';
import { Memory, toPath, type Native, type PhoneFile, type Push, type Share } from './native/native';
import { Network } from './native/network';
import { createReactNativeModules } from './native/react_native';
import { createViews, type View } from './native/views';

export type { System } from './native/bundle';
export { Memory, type Push } from './native/native';

const PATIENCE_MS = 20_000;

/** Nobody taps faster, and the app takes some quicker taps for a second one at the same place. */
const BETWEEN_TAPS_MS = 250;

/** An iPhone without a button, and an Android phone with the system's three below the app. */
const SCREENS: Record<System, Screen> = {
  ios: { width: 390, height: 844, scale: 3, insets: { top: 47, bottom: 34, left: 0, right: 0 } },
  android: { width: 360, height: 800, scale: 3, insets: { top: 32, bottom: 48, left: 0, right: 0 } },
};
/** Lying on their side: the notch on the one, the three buttons at the right of the other. */
const SCREENS_ON_SIDE: Record<System, Screen> = {
  ios: { width: 844, height: 390, scale: 3, insets: { top: 0, bottom: 21, left: 47, right: 47 } },
  android: { width: 800, height: 360, scale: 3, insets: { top: 24, bottom: 0, left: 0, right: 48 } },
};

/** What a view says: `getByRole` and `getByText` of a browser in one. */
type Label = string | RegExp;

export interface PhoneOptions {
  system: System;
  /** the service's address */
  service: string;
  memory?: Memory;
  /** what starts the app; otherwise its icon */
  link?: string;
  push?: Push;
  shares?: Share[];
  /** what the camera took while Android ended the app behind it */
  lostPicture?: PhoneFile;
  isOnSide?: boolean;
}

const pause = (ms: number) => new Promise<void>((resolve) => setTimeout(resolve, ms));

/**
 * The app's release bundle for phones, in Node, on a stand-in for what a phone's native side gives it. It can't show
 * gestures and animations, nor the script engine itself, and knows the widths of texts only roughly.
 */
export async function startPhone({
  system,
  service,
  memory = new Memory(),
  link,
  push,
  shares = [],
  lostPicture,
  isOnSide = false,
}: PhoneOptions) {
  const isAndroid = system === 'android';
  const errors: string[] = [];
  const note = (error: any) => {
    const text = error?.stack ?? String(error);
    if (!errors.includes(text)) errors.push(text);
  };
  // Noted too, since the app may catch it.
  const miss = (what: string): never => {
    const text = `The stand-in for phones lacks ${what}. Say in e2e/phones/native/ what it does, or that phones lack it too.`;
    note(text);
    throw new Error(text);
  };
  let isRunning = true;

  const screen = (isOnSide ? SCREENS_ON_SIDE : SCREENS)[system];
  const views = createViews({
    screen,
    layOut: await createLayout(screen),
    handOver: (value) => engine.handOver(value),
    tellListeners: (...event) => engine.tellListeners(...event),
    getKeyboard: () => keyboard,
    nextFrame: (run) => void engine.nextFrame(run),
    miss,
    note,
  });

  const native: Native = {
    system,
    isAndroid,
    memory,
    screen,
    places: views.places,
    network: new Network(system, service, memory.files, (event, data) => native.tell(event, data)),
    answers: {},
    given: [],
    giveFile(app, file) {
      memory.files.read(file); // it must be there
      native.given.push(`${app}: ${path.basename(toPath(file))}`);
    },
    startLink: link ?? null,
    shares,
    lostPicture,
    tappedPush: push ?? null,
    badge: 0,
    isInFront: true,
    setInFront(isInFront) {
      native.isInFront = isInFront;
      native.tell('appStateDidChange', { app_state: isInFront ? 'active' : 'background' });
    },
    tell: (event, data) => void (isRunning && engine.emit(event, engine.handOver(data))),
    later: (run) => engine.later(run),
  };
  const keyboard = createKeyboard({
    isAndroid,
    screen,
    list: () => views.list().map(({ view }) => view),
    find: views.places.find,
    fire: views.fire,
    tell: (event, data) => native.tell(event, data),
    later: (run) => native.later(run),
  });
  const tables = { ...createReactNativeModules(native), ...createExpoModules(native) };
  const getModule = createModules(tables, { handOver: (value) => engine.handOver(value), miss });
  const engine = createEngine({ renderer: views.renderer, getModule, note });
  try {
    engine.run(readBundle(system));
  } catch (error) {
    throw errors.length ? new Error(errors[0]) : error;
  }

  const labelOf = ({ name, props }: View): string =>
    props?.accessibilityLabel ?? (name === 'RCTRawText' ? props.text : undefined) ?? props?.placeholder ?? '';
  const reads = (label: Label) => (item: { view: View }) =>
    typeof label === 'string' ? labelOf(item.view) === label : label.test(labelOf(item.view));
  /** Of several the last one, which lies on top. */
  const look = (label: Label) => views.list().findLast(reads(label));

  async function waitFor<T>(
    what: string | (() => string),
    get: () => T | Promise<T>,
  ): Promise<NonNullable<T>> {
    for (const end = Date.now() + PATIENCE_MS; ; await pause(20)) {
      if (errors.length) throw new Error(errors[0]); // the others often follow from it
      const found = await get();
      if (found) return found;
      if (Date.now() < end) continue;
      const seen = views.list().flatMap(({ view }) => labelOf(view) || []);
      throw new Error(
        [typeof what === 'string' ? what : what(), `On top: ${seen.slice(-50).join(' | ')}`].join('\n'),
      );
    }
  }
  const find = (label: Label) => waitFor(`Nothing reads ${label}`, () => look(label));
  const { fire, places } = views;

  /** Nobody taps what still moves, or what the system's own bars cover. */
  async function reach(label: Label): Promise<View> {
    await find(label);
    let last = '';
    return waitFor(`Nobody can tap ${label}`, () => {
      const found = look(label);
      if (!found || keyboard.isMoving()) return undefined;
      const target = found.view.name === 'RCTRawText' ? found.parent! : found.view;
      places.bringIntoView(target);
      const before = last;
      last = JSON.stringify(places.find(target));
      return last === before && places.isFree(target) ? target : undefined;
    });
  }

  let touchTime = 0;
  async function press(label: Label) {
    const target = await reach(label);
    const touch = { target: target.tag, identifier: 0, pageX: 5, pageY: 5, locationX: 5, locationY: 5 };
    const down = { ...touch, timestamp: (touchTime += 1000) };
    fire(target, 'topTouchStart', { ...down, touches: [down], changedTouches: [down] });
    await pause(20);
    const up = { ...touch, timestamp: (touchTime += 20) };
    fire(target, 'topTouchEnd', { ...up, touches: [], changedTouches: [up] });
    await pause(BETWEEN_TAPS_MS);
  }

  let edits = 0;
  async function type(label: Label, text: string) {
    const { tag } = await reach(label);
    const getField = () => views.list().find(({ view }) => view.tag === tag)!.view;
    keyboard.enter(getField());
    await pause(50);
    fire(getField(), 'topChange', { text, eventCount: ++edits });
    await waitFor(`Nobody sees what is typed into ${label}`, () => places.isInView(getField()));
  }

  return {
    memory,
    errors,
    answers: native.answers,
    given: native.given,
    readBadge: () => native.badge,
    isInFront: () => native.isInFront,
    see: async (label: Label) => void (await find(label)),
    shows: (label: Label) => Boolean(look(label)),
    /** Nobody has to scroll for it. */
    seeAtOnce: async (label: Label) =>
      void (await waitFor(`Out of sight: ${label}`, () => {
        const found = look(label);
        return found && places.isInView(found.view.name === 'RCTRawText' ? found.parent! : found.view);
      })),
    /** Everything that is shown can be read and tapped. */
    async checkRoom() {
      const findCramped = () => places.findCramped(views.list().map(({ view }) => view));
      await waitFor(
        () => findCramped().join('\n'),
        () => !findCramped().length,
      );
    },
    seeGone: async (label: Label) => waitFor(`Still there: ${label}`, () => !look(label)),
    waitFor,
    press,
    type,
    async closeKeyboard() {
      keyboard.leave();
      await pause(50);
    },
    /** Where the system's date picker is a part of the page, as on iPhones. */
    async turnWheels(date: Date) {
      const timestamp = date.getTime();
      const getPicker = () => views.list().find(({ view }) => view.name === 'RNDateTimePicker')?.view;
      const picker = await waitFor('There is no date picker', getPicker);
      fire(picker, 'topChange', { timestamp, utcOffset: 0 });
      await waitFor('The date picker shows another date', () => getPicker()?.props.date === timestamp);
    },
    /** The hardware's or the system's Back on Android, and a swipe from the edge on an iPhone. */
    async goBack() {
      await pause(BETWEEN_TAPS_MS);
      if (isAndroid) native.tell('hardwareBackPress', null);
      else {
        const getScreen = () => views.list().findLast(({ view }) => view.name === 'RNSScreen')?.view;
        fire(await waitFor('No screen can be swiped', getScreen), 'topDismissed', { dismissCount: 1 });
      }
      await pause(50);
    },
    followLink: (url: string) => native.tell('url', { url }),
    tapPush(message: Push) {
      native.tappedPush = message;
      const emitter = getModule('ExpoNotificationsEmitter') as Emitter;
      emitter.emit(
        'onDidReceiveNotificationResponse',
        engine.handOver({ notification: toNotification(message, isAndroid) }),
      );
    },
    /** Another app does it, and this one comes to the front. */
    share(...shares: Share[]) {
      native.setInFront(false);
      native.shares = shares;
      native.setInFront(true);
    },
    leave: () => native.setInFront(false),
    comeBack: () => native.setInFront(true),
    setNetwork: (isUp: boolean) => native.network.setUp(isUp),
    /** The system ends it. What it keeps is in `memory`. */
    end() {
      isRunning = false;
      native.network.dropSockets();
      engine.stop();
    },
  };
}

export type Phone = Awaited<ReturnType<typeof startPhone>>;
