import type { createKeyboard } from './keyboard';
import type { Box, Screen } from './layout';
import { splitNames } from './modules';
import { createPlaces } from './places';
import { findRefusedProps, findRefusedText } from './refused';

/** A view of the system, as the app has it drawn. */
export interface View {
  tag: number;
  name: string;
  props: Record<string, any>;
  /** what the app knows it by */
  handle: unknown;
  children: View[];
}

const KNOWN = new Set(
  splitNames(`
    RCTView RCTText RCTVirtualText RCTRawText RCTActivityIndicatorView AndroidProgressBar
    RCTSinglelineTextInputView RCTMultilineTextInputView AndroidTextInput
    RCTScrollView RCTScrollContentView AndroidHorizontalScrollView AndroidHorizontalScrollContentView
    AndroidSwipeRefreshLayout PullToRefreshView
    RNCSafeAreaProvider RNCSafeAreaView RNGestureHandlerRootView KeyboardControllerView ClippingScrollViewDecoratorView
    RNSScreen RNSScreenContentWrapper RNSScreenStack RNSScreenStackHeaderConfig
    RNSVGSvgView RNSVGSvgViewAndroid RNSVGGroup RNSVGPath RNSVGRect RNSVGDefs RNSVGClipPath RNSVGLinearGradient
    RNDateTimePicker RNCWebView ViewManagerAdapter_ExpoImage
  `),
);

export interface Placed {
  view: View;
  parent?: View;
}

/** By the app's own word. What moves, as the side menu does, never learns here that it has come out. */
const isCovered = ({ props }: View) =>
  props?.collapsable !== false &&
  (props?.accessibilityElementsHidden === true || props?.importantForAccessibility === 'no-hide-descendants');

export type Keyboard = ReturnType<typeof createKeyboard>;
type Handler = (handle: unknown, event: string, data: unknown) => void;

interface Parts {
  screen: Screen;
  layOut: (views: readonly View[]) => Map<number, Box>;
  handOver: (value: object) => unknown;
  tellListeners: (tag: number, event: string, data: unknown) => void;
  getKeyboard: () => Keyboard;
  nextFrame: (run: () => void) => void;
  miss: (what: string) => never;
  note: (error: string) => void;
}

/** What React draws into, and the views that stand there now. */
export function createViews({
  screen,
  layOut,
  handOver,
  tellListeners,
  getKeyboard,
  nextFrame,
  miss,
  note,
}: Parts) {
  let drawn: View[] = [];
  let handler: Handler = () => {};
  const fire = (view: View, event: string, data: object = {}) => {
    const handed = handOver({ target: view.tag, ...data });
    handler(view.handle, event, handed);
    tellListeners(view.tag, event, handed);
  };

  let boxes: Map<number, Box> | undefined;
  let isToTell = false;
  const told = new Map<number, string>();
  const getBoxes = () => (boxes ??= layOut(drawn));
  /** Each view hears where it stands, whenever that has changed. */
  const tellPlaces = () => {
    isToTell = false;
    getKeyboard().followViews();
    for (const { view, x, y, width, height } of getBoxes().values()) {
      const place = [x, y, width, height].join();
      if (!view.props.onLayout || told.get(view.tag) === place) continue;
      told.set(view.tag, place);
      fire(view, 'topLayout', { layout: { x, y, width, height } });
    }
  };
  const change = () => {
    boxes = undefined;
    if (!isToTell) nextFrame(tellPlaces);
    isToTell = true;
  };
  const places = createPlaces({ screen, getBoxes, getKeyboard, fire, change });

  const copy = (view: View, props: object | null, children: View[]) =>
    check({ ...view, props: { ...view.props, ...props }, children });
  function check(view: View): View {
    findRefusedProps(view).forEach(note);
    return view;
  }
  const renderer = {
    createNode(tag: number, name: string, _root: number, props: View['props'], handle: unknown) {
      if (!KNOWN.has(name)) miss(`the view "${name}"`);
      // The animation library tells views from plain data by the last of these.
      return check({
        tag,
        name,
        props: props ?? {},
        handle,
        children: [],
        REANIMATED_MAGIC_KEY: true,
      } as View);
    },
    cloneNode: (view: View) => copy(view, null, [...view.children]),
    cloneNodeWithNewChildren: (view: View, children: View[] = []) => copy(view, null, children),
    cloneNodeWithNewProps: (view: View, props: object) => copy(view, props, [...view.children]),
    cloneNodeWithNewChildrenAndProps: (view: View, first: object, second: object) =>
      Array.isArray(first) ? copy(view, second, first) : copy(view, first, (second as View[]) ?? []),
    appendChild(parent: View, child: View) {
      findRefusedText(parent, child).forEach(note);
      parent.children.push(child);
      return parent;
    },
    createChildSet: () => [],
    appendChildToSet: (set: View[], child: View) => void set.push(child),
    completeRoot(_root: number, views: View[]) {
      drawn = views;
      change();
    },
    registerEventHandler: (given: Handler) => void (handler = given),
    measure: places.dom.measure,
    measureInWindow: places.dom.measureInWindow,
    dispatchCommand(view: View, name: string, args: number[]) {
      // Not within the touch that has led to it: the scroller would take that over, and the next tap with it.
      nextFrame(() => places.command(view, name, args));
      getKeyboard().command(view, name);
    },
    setIsJSResponder() {},
    findShadowNodeByTag_DEPRECATED() {},
    sendAccessibilityEvent() {},
    unstable_getCurrentEventPriority: () => 16,
    unstable_DefaultEventPriority: 16,
    unstable_DiscreteEventPriority: 1,
    unstable_ContinuousEventPriority: 4,
    unstable_IdleEventPriority: 0,
  };
  const guarded = new Proxy(renderer, {
    get(target, key) {
      if (key in target) return Reflect.get(target, key);
      return typeof key === 'symbol' ? undefined : miss(`"${key}" of what draws views`);
    },
  });

  return {
    renderer: guarded,
    fire,
    places,
    /** Each view that a user can reach, with the one around it, in the order in which they are drawn. */
    list(): Placed[] {
      const walk = (view: View, parent?: View): Placed[] => {
        if (isCovered(view)) return [];
        // The system shows only the last screen of a stack.
        const shown = view.name === 'RNSScreenStack' ? view.children.slice(-1) : view.children;
        return [{ view, parent }, ...shown.flatMap((child) => walk(child, view))];
      };
      return drawn.flatMap((view) => walk(view));
    },
  };
}
