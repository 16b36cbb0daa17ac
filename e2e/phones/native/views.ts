import { splitNames } from './modules';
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

/** Nothing has a size of its own here: each view measures as the whole screen. */
export const PLACE = [0, 0, 390, 844];

export interface Placed {
  view: View;
  parent?: View;
}

/** By the app's own word. What moves, as the side menu does, never learns here that it has come out. */
const isCovered = ({ props }: View) =>
  props?.collapsable !== false &&
  (props?.accessibilityElementsHidden === true || props?.importantForAccessibility === 'no-hide-descendants');

type Handler = (handle: unknown, event: string, data: unknown) => void;

/** What React draws into, and the views that stand there now. */
export function createViews(miss: (what: string) => never, note: (error: string) => void) {
  let drawn: View[] = [];
  let handler: Handler = () => {};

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
      return check({ tag, name, props, handle, children: [], REANIMATED_MAGIC_KEY: true } as View);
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
    completeRoot: (_root: number, views: View[]) => void (drawn = views),
    registerEventHandler: (given: Handler) => void (handler = given),
    measure: (_view: View, answer: Function) => answer(...PLACE, 0, 0),
    measureInWindow: (_view: View, answer: Function) => answer(...PLACE),
    dispatchCommand() {},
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
    fire: (view: View, event: string, data: unknown) => handler(view.handle, event, data),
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
