import type { Screen } from './layout';
import type { Place } from './places';
import type { View } from './views';

interface Parts {
  isAndroid: boolean;
  screen: Screen;
  list: () => View[];
  find: (view: View) => Place;
  fire: (view: View, event: string, data?: object) => void;
  /** by React Native's own events */
  tell: (event: string, data: object) => void;
  later: (run: () => void) => void;
}

/** From the screen's lower edge. On a phone that lies on its side it leaves the app half of the screen. */
const HEIGHTS = { ios: { upright: 336, onSide: 209 }, android: { upright: 280, onSide: 200 } };

/** In this time the app makes room for it, and then brings the field into view. */
const MOVING_MS = 100;

const isField = ({ name }: View) => /TextInput/.test(name);

/** The system's keyboard: it comes with the field that is typed in, and goes when that is left or has gone. */
export function createKeyboard({ isAndroid, screen, list, find, fire, tell, later }: Parts) {
  const openHeight =
    HEIGHTS[isAndroid ? 'android' : 'ios'][screen.width > screen.height ? 'onSide' : 'upright'];
  const known = new Set<number>();
  let field: number | undefined;
  let height = 0;
  let isMoving = false;
  const look = (tag: number | undefined) => list().find((view) => view.tag === tag);

  function tellShown(when: 'Will' | 'Did') {
    if (isAndroid && when === 'Will') return;
    const place = { screenX: 0, screenY: screen.height - height, width: screen.width };
    // Android counts from above its own bar, and tells of no height once it is gone.
    const ownHeight = isAndroid ? Math.max(0, height - screen.insets.bottom) : openHeight;
    const endCoordinates = { ...place, height: ownHeight };
    tell(`keyboard${when}${height ? 'Show' : 'Hide'}`, { duration: 250, easing: 'keyboard', endCoordinates });
  }
  /** What `react-native-keyboard-controller` hears from its native side. */
  function tellController(event: string, data: object) {
    const controller = list().find(({ name }) => name === 'KeyboardControllerView');
    if (controller) fire(controller, `top${event}`, data);
  }
  function tellPlace() {
    const view = look(field);
    if (!view) return;
    const { x, y, width, height } = find(view);
    const isAround = (outer: View): boolean => outer === view || outer.children.some(isAround);
    const scroller = list().findLast(
      (outer) => /(?<!Horizontal)ScrollView$/.test(outer.name) && isAround(outer),
    );
    const layout = { x, y, width, height, absoluteX: x, absoluteY: y };
    tellController('FocusedInputLayoutChanged', {
      target: field,
      parentScrollViewTarget: scroller?.tag ?? -1,
      layout,
    });
  }
  function tellCaret() {
    const view = look(field);
    if (!view) return;
    const { x, height } = find(view);
    const caret = { x, y: height, position: 0 };
    tellController('FocusedInputSelectionChanged', {
      target: field,
      selection: { start: caret, end: caret },
    });
  }
  function move() {
    const next = field === undefined ? 0 : openHeight;
    if (!next && !height) return;
    height = next;
    isMoving = true;
    tellPlace();
    tellCaret();
    tellShown('Will');
    const data = { height, progress: height ? 1 : 0, duration: 250, target: field ?? -1 };
    tellController('KeyboardMoveStart', data);
    const event = height ? 'Show' : 'Hide';
    tell(`KeyboardController::keyboardWill${event}`, data);
    if (isAndroid) tellShown('Did'); // as soon as it begins to move
    setTimeout(() => {
      for (const step of ['', 'End']) tellController(`KeyboardMove${step}`, data);
      tell(`KeyboardController::keyboardDid${event}`, data);
      if (!isAndroid) tellShown('Did');
      setTimeout(() => (isMoving = false), MOVING_MS);
    }, MOVING_MS);
  }
  function leave(tag: number) {
    if (field !== tag) return;
    const view = look(tag);
    field = undefined;
    if (view) fire(view, 'topBlur');
    later(move); // unless another field takes it over
  }
  function enter(view: View) {
    if (field === view.tag || view.props.editable === false) return;
    const before = look(field);
    field = view.tag;
    if (before) fire(before, 'topBlur');
    fire(view, 'topFocus');
    later(move);
  }
  return {
    getHeight: () => height,
    isMoving: () => isMoving,
    enter,
    leave: () => field !== undefined && leave(field),
    /** by the app */
    command(view: View, name: string) {
      if (name === 'focus') later(() => enter(view));
      if (name === 'blur') later(() => leave(view.tag));
      if (name !== 'synchronizeFocusedInputLayout') return;
      tellPlace();
      later(() => tell('KeyboardController::layoutDidSynchronize', {}));
    },
    /** Some fields ask for it as soon as they are there. */
    followViews() {
      const fields = list().filter(isField);
      if (field !== undefined && !fields.some(({ tag }) => tag === field)) leave(field);
      for (const view of fields) {
        if (!known.has(view.tag) && view.props.autoFocus) enter(view);
        known.add(view.tag);
      }
    },
  };
}
